import { toDataUrl } from '../core/files/toDataUrl';
import { assetUrl } from '../core/page/assetUrl';

/** Data URLs; null where a logo can't be read, and the name of the brand stands in its place. */
export interface ReportLogos {
  cover: string | null;
  header: string | null;
}

async function readLogo(name: string): Promise<string | null> {
  try {
    const answer = await fetch(assetUrl(`brand/${name}.png`));
    const image = await answer.blob();
    // Servers answer unknown addresses with the application's page.
    if (!answer.ok || !image.type.startsWith('image/'))
      throw new Error(`${name}: ${answer.status} ${image.type}`);
    return await toDataUrl(image);
  } catch (error) {
    console.warn('[reports] logo not read', error);
    return null;
  }
}

let logos: ReportLogos | null = null;

/** A document is printed away from the application, where no address of its files leads to them. */
export async function loadReportLogos(): Promise<ReportLogos> {
  if (logos) return logos;
  const [cover, header] = await Promise.all([
    readLogo('brellik-logo-cover'),
    readLogo('brellik-logo-header'),
  ]);
  const read = { cover, header };
  if (cover && header) logos = read;
  return read;
}
