import { HttpInterceptorFn } from '@angular/common/http';
import { apiRoot } from '#app/api/paths';
import { acceptsFile } from '#app/api/rest-client';

/** Exports arrive as files. Those of prices are jobs, whose replies are read as usual. */
export const exportInterceptor: HttpInterceptorFn = (request, next) => {
  const { url } = request;
  const isFile = url.includes(apiRoot) && url.includes('export') && !url.includes('prices');
  return next(
    isFile
      ? request.clone({
          responseType: 'blob',
          setHeaders: acceptsFile,
        })
      : request,
  );
};
