import { get } from '../../peer'

const countries = [
  ['Saudi Arabia', 'السعودية', 'SA', '966'],
  ['Egypt', 'مصر', 'EG', '20'],
  ['Türkiye', 'تركيا', 'TR', '90'],
  ['Indonesia', 'إندونيسيا', 'ID', '62'],
  ['United Arab Emirates', 'الإمارات', 'AE', '971'],
  ['Kuwait', 'الكويت', 'KW', '965'],
  ['Qatar', 'قطر', 'QA', '974'],
  ['Jordan', 'الأردن', 'JO', '962'],
  ['Iraq', 'العراق', 'IQ', '964'],
  ['Morocco', 'المغرب', 'MA', '212'],
  ['Algeria', 'الجزائر', 'DZ', '213'],
  ['Germany', 'ألمانيا', 'DE', '49'],
].map(([name, arName, isoCode, dialCode]) => ({ name, arName, isoCode, dialCode }))
get('/country-list/default-country', {}, () => countries[0])
get('/country-list/supported', {}, () => countries)
for (const list of ['hot', 'home/default-country']) get(`/country-list/${list}`, {}, () => countries.slice(0, 4))
