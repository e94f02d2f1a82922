export { AuthenticationService } from './session/authentication-service';
export { CustomerPermission, PermissionsService } from './session/permissions-service';
export { SecurityService } from './session/security-service';
