type Environment = Record<string, string | undefined>;

/**
 * Browser and dialogs read file names in the encoding of the locale. Under the plain "C" locale, which services and
 * bare systems have, a video with an Arabic name could not be opened.
 */
export function utf8Locale({ LC_ALL, LC_CTYPE, LANG }: Environment): Environment {
  const inForce = LC_ALL || LC_CTYPE || LANG || '';
  if (/utf-?8/i.test(inForce)) return {};
  return LC_ALL ? { LC_ALL: 'C.UTF-8' } : { LC_CTYPE: 'C.UTF-8' };
}
