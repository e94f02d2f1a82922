import { Pipe, PipeTransform } from '@angular/core';

/** Replaces every match of a regular expression: `status | replace: ' ' : '-'`. An empty text replaces nothing. */
@Pipe({ name: 'replace' })
export class ReplacePipe implements PipeTransform {
  transform<Text extends string | null | undefined>(text: Text, pattern: string, replacement: string) {
    return text && pattern && replacement ? text.replace(new RegExp(pattern, 'g'), replacement) : text;
  }
}

const longestName = 55;

/** Keeps the names of products in a grid to a few lines. */
@Pipe({ name: 'gridProductNameFormat' })
export class GridProductNameFormatPipe implements PipeTransform {
  transform<Name extends string | null | undefined>(name: Name) {
    return name && name.length > longestName ? `${name.slice(0, longestName)}...` : name;
  }
}
