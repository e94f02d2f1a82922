import { get } from '#app/api/operation';
import type { CmsImage, CmsImageType } from './types';

export const cmsOperations = {
  getImagesByTypes: get<CmsImage[], CmsImageType[] | undefined>('/storefrontapi/kav/cms/images', {
    query: ['types'],
  }),
};
