/** How far each list was scrolled, in pixels: whoever comes back from a match goes on where they left. */
const places = new Map<string, number>();

export const scrollPlace = (list: string) => places.get(list) ?? 0;

export const keepScrollPlace = (list: string, { scrollTop }: Element) => void places.set(list, scrollTop);

export const forgetScrollPlace = (list: string) => void places.delete(list);
