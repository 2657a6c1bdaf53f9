// Both take what is only begun, such as "5.": they are asked at each key.

export const isValidLatitude = (text: string): boolean => /^[+-]?(?:[0-8]?\d(?:\.\d{0,12})?|90)$/.test(text);

export const isValidLongitude = (text: string): boolean =>
  /^[+-]?(?:(?:\d?\d|1[0-7]\d)(?:\.\d{0,12})?|180)$/.test(text);
