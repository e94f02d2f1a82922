import { Pipe, PipeTransform } from '@angular/core';
import { AssetPath } from '#app/core/config/asset-path';

/** The address of an icon, for image elements: `'check.svg' | svgPath`. Line icons are drawn by `kav-icon`. */
@Pipe({ name: 'svgPath' })
export class SvgPathPipe implements PipeTransform {
  transform(fileName: string | null | undefined): string {
    return fileName ? `${AssetPath.SVG}/${fileName}` : '';
  }
}

@Pipe({ name: 'image' })
export class ImagePipe implements PipeTransform {
  transform(fileName: string): string {
    return `${AssetPath.IMAGES}/${fileName}`;
  }
}

/** The server's picture of a product in one of its sizes: `product.image | thumb: '100x100'`. */
@Pipe({ name: 'thumb' })
export class ThumbPipe implements PipeTransform {
  transform(address: string | null | undefined, size: string): string {
    if (!address) return 'assets/static/images/product-placeholder.svg';
    const outside = '_externalImageUrl';
    if (address.includes(outside)) return address.replace(outside, '');
    return address.replace(/\.([^./]*)$/, (_, extension) => `_thumb_${size}.${extension}`);
  }
}
