export { AuthenticationService } from './session/authentication-service';
export { PermissionsService } from './session/permissions-service';
export { SecurityService } from './session/security-service';
export { SignInService } from './session/sign-in-service';
