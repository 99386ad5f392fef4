/** The calendar date where the user is, as YYYY-MM-DD. In ISO form it would be the date in Greenwich. */
export function localDate(time = new Date()): string {
  const twoDigits = (part: number) => String(part).padStart(2, '0');
  return `${time.getFullYear()}-${twoDigits(time.getMonth() + 1)}-${twoDigits(time.getDate())}`;
}
