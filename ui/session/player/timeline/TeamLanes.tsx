import { cx } from '../../../core/cx';
import { useLang } from '../../../core/texts/lang';
import { translatePositionWord } from '../../../model/uiLabels';
import { useMatchPart } from '../../MatchContext';

/** The ground of the markers: home above, away below, each with its kit colour at the edge. */
export function TeamLanes() {
  const { lang } = useLang();
  const { homeTeam, awayTeam } = useMatchPart('match');
  return [homeTeam, awayTeam].map(({ id, name, color }) => (
    <div key={id} className={cx('relative flex-1', id === 'away' && 'border-t border-dashed')}>
      <div
        title={translatePositionWord(name, lang)}
        style={{ backgroundColor: color }}
        className="absolute inset-y-0 left-0 w-0.75"
      />
    </div>
  ));
}
