import { record, text } from '#/model/record'

export class CountryInfo extends record('CountryInfo', {
  name: text,
  arName: text,
  isoCode: text,
  dialCode: text,
}) {}
