import { backendUrl } from '../../core/data/backendClient';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchRow } from '../../core/data/records';
import { isRecord } from '../../core/isRecord';
import { type KitColors, loadKitColors, saveKitColors } from '../../model/kitColors';
import { textIn, textOrNull } from './matchContents';

/** What the file of a match says of its ground and of how the teams look. Older files lack it. */
export interface MatchLook {
  venue: string | null;
  homeTeamLogo: string | null;
  awayTeamLogo: string | null;
  kitColors: KitColors;
}

/** The open match holds neither logos nor ground. */
export async function collectMatchLook(matchId: string): Promise<MatchLook> {
  const columns = ['venue', 'home_team_logo', 'away_team_logo'] as const;
  const [row] = await getDataAdapter().select<MatchRow>('matches', { id: matchId }, [...columns]);
  return {
    venue: row?.venue ?? null,
    homeTeamLogo: row?.home_team_logo ?? null,
    awayTeamLogo: row?.away_team_logo ?? null,
    kitColors: loadKitColors(matchId),
  };
}

/** An address in a file could call anybody when the match is shown; older logos lie in the backend. */
export function safePicture(value: unknown): string | null {
  const picture = textIn(value);
  if (picture.startsWith('data:image/')) return picture;
  const isOurs =
    backendUrl !== '' && URL.canParse(picture) && new URL(picture).origin === new URL(backendUrl).origin;
  return isOurs ? picture : null;
}

/** The columns of which the file tells. */
export const lookInFile = (match: Partial<MatchLook>): Partial<MatchRow> => ({
  ...('venue' in match && { venue: textOrNull(match.venue) }),
  ...('homeTeamLogo' in match && { home_team_logo: safePicture(match.homeTeamLogo) }),
  ...('awayTeamLogo' in match && { away_team_logo: safePicture(match.awayTeamLogo) }),
});

/** Kit colours are kept on the device, not in the match's row. */
export function takeKitColors(matchId: string, { kitColors }: { kitColors?: unknown }) {
  if (isRecord(kitColors)) saveKitColors(matchId, kitColors);
}
