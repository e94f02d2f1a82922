export { PasswordResetService } from './password-reset/password-reset-service';
export { PasswordTimerService } from './password-timer/password-timer-service';
export { AuthenticationService } from './session/authentication-service';
export { CustomerPermission, PermissionsService } from './session/permissions-service';
export { SecurityService } from './session/security-service';
export { SignInService } from './session/sign-in-service';
export { type ForgotPasswordUserData, UserService } from './user/user-service';
