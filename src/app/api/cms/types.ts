export const CmsImageType = {
  SignInPageBackgroundDesktop: 'SignInPageBackgroundDesktop',
  SignInPageBackgroundMobile: 'SignInPageBackgroundMobile',
  SignInPageLogoDesktop: 'SignInPageLogoDesktop',
  SignInPageLogoMobile: 'SignInPageLogoMobile',
  PageHeaderLogo: 'PageHeaderLogo',
} as const;

export type CmsImageType = (typeof CmsImageType)[keyof typeof CmsImageType];

export interface CmsImage {
  type: CmsImageType;
  url: string;
}
