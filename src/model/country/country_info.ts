import { record, text } from '../record'

export class CountryInfo extends record('CountryInfo', {
  name: text,
  arName: text,
  isoCode: text,
  dialCode: text,
}) {}
