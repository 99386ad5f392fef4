import { clamp } from '../../core/clamp';

/** Seen by the attacker who faces the nearer goal. */
type HbCourtZone =
  | 'long'
  | 'left_wing'
  | 'left_9m'
  | 'center_9m'
  | 'right_9m'
  | 'right_wing'
  | 'left_6m'
  | 'center_6m'
  | 'right_6m';

const COURT_METRES = 40;

const percent = (value: number) => clamp(value, 0, 100);

/** The attack zone of a point, given in percent of the whole court. */
export function hbCourtZoneAt(x: number, y: number): HbCourtZone {
  const [along, across] = [percent(x), percent(y)];
  const metresToGoal = (Math.min(along, 100 - along) * COURT_METRES) / 100;
  const fromLeft = along >= 50 ? across : 100 - across;
  if (metresToGoal > 12) return 'long';
  if (fromLeft < 22) return metresToGoal <= 7 ? 'left_wing' : 'left_9m';
  if (fromLeft > 78) return metresToGoal <= 7 ? 'right_wing' : 'right_9m';
  const line = metresToGoal <= 6.5 ? '6m' : '9m';
  if (fromLeft < 38) return `left_${line}`;
  if (fromLeft > 62) return `right_${line}`;
  return `center_${line}`;
}
