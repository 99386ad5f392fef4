/*
 * Shows the editable details of a stored match: both teams, competition, place, date, score and
 * sport. It keeps no state; values come from match, and edits go up as partial changes. Fields of
 * the match itself use onChange, those of one team use onTeamChange with the side. TeamFields and
 * ScoreField know nothing of sides, as the side is bound here before they are rendered.
 */
import type { ReactNode } from 'react';
import { Card } from '../../core/controls/Card';
import { Field } from '../../core/controls/Field';
import { TextInput } from '../../core/controls/TextInput';
import type { Sport, TeamSide } from '../../core/data/records';
import { latinDigits } from '../../core/latinDigits';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { usePick } from '../../core/texts/lang';
import { LogoPicker } from '../LogoPicker';
import type { EditedMatch } from './editedMatch';
import { KitColorField } from './KitColorField';
import { SportField, TeamNameField, TextField } from './MatchFields';

const SPORTS: Sport[] = ['football', 'handball'];
/**
 * The limit is also written out in both tooLarge texts below, so change the three together.
 */
const LARGEST_LOGO_MB = 2;

type TeamChange = Partial<EditedMatch[TeamSide]>;

interface EditedMatchDetailsProps {
  match: EditedMatch;
  /**
   * The parent spreads the change over the match one level deep. A team passed this way would
   * replace the whole team, players included.
   */
  onChange: (change: Partial<EditedMatch>) => void;
  /**
   * Merged into the one team, so { score: 2 } leaves its name, logo, colour and players alone.
   */
  onTeamChange: (side: TeamSide, change: TeamChange) => void;
  /**
   * Called during render, once for either side, and returns the library button that sits in the
   * team's name field.
   */
  picker: (side: TeamSide) => ReactNode;
}

export function EditedMatchDetails({ match, onChange, onTeamChange, picker }: EditedMatchDetailsProps) {
  const pick = usePick();
  // sportVisible narrows the sport choices, but the match's own sport stays in the list even when
  // it is hidden. Otherwise a handball match would show a choice without its present value.
  const { sportVisible } = useFeatureVisibility();
  const isHandball = match.sport === 'handball';
  // Gathers the props that differ by side alone. The returned onChange has the side bound in, so
  // TeamFields can send a bare change such as { name }.
  const team = (side: TeamSide) => ({
    team: match[side],
    picker: picker(side),
    onChange: (change: TeamChange) => onTeamChange(side, change),
  });
  return (
    <Card title={pick('Match details', 'بيانات المباراة')}>
      <div className="grid gap-x-8 gap-y-5 sm:grid-cols-2">
        <TeamFields
          {...team('home')}
          label={pick('Home team', 'الفريق المضيف')}
          colorLabel={pick('Home jersey color', 'لون تشيرت المضيف')}
        />
        <TeamFields
          {...team('away')}
          label={pick('Away team', 'الفريق الضيف')}
          colorLabel={pick('Away jersey color', 'لون تشيرت الضيف')}
        />
        <TextField
          label={pick('Competition', 'المسابقة')}
          value={match.competition}
          onChange={(competition) => onChange({ competition })}
        />
        <TextField
          label={isHandball ? pick('Arena', 'القاعة / المكان') : pick('Venue', 'الملعب')}
          value={match.venue}
          onChange={(venue) => onChange({ venue })}
        />
        <div className="grid grid-cols-[1fr_5rem_5rem] items-end gap-3 self-start">
          <TextField
            type="date"
            label={pick('Date', 'التاريخ')}
            value={match.date}
            onChange={(date) => onChange({ date })}
          />
          <ScoreField
            label={pick('Home score', 'نتيجة المضيف')}
            value={match.home.score}
            onChange={(score) => onTeamChange('home', { score })}
          />
          <ScoreField
            label={pick('Away score', 'نتيجة الضيف')}
            value={match.away.score}
            onChange={(score) => onTeamChange('away', { score })}
          />
        </div>
        <SportField
          sport={match.sport}
          choices={SPORTS.filter((sport) => sport === match.sport || sportVisible(sport))}
          hint={
            isHandball
              ? pick(
                  'Handball positions (goalkeeper, wings, backs, pivot) · handball court and tag panels.',
                  'مراكز كرة اليد (حارس، أجنحة، ظهير، دائرة) · ملعب اليد ولوحات التاج الخاصة بها.',
                )
              : pick(
                  'Football positions · football pitch and tag panels.',
                  'مراكز كرة القدم · ملعب كرة القدم ولوحات التاج الخاصة بها.',
                )
          }
          onChange={(sport) => onChange({ sport })}
        />
      </div>
    </Card>
  );
}

/**
 * The label texts come from outside because they name the side, which these fields are not told.
 */
interface TeamFieldsProps {
  team: EditedMatch[TeamSide];
  label: string;
  colorLabel: string;
  picker: ReactNode;
  onChange: (change: TeamChange) => void;
}

/**
 * Name, logo and colour each go up as a change of one key, so editing one cannot overwrite the
 * others with older values.
 */
function TeamFields({ team, label, colorLabel, picker, onChange }: TeamFieldsProps) {
  const pick = usePick();
  return (
    <div className="flex min-w-0 flex-col gap-3">
      <TeamNameField label={label} name={team.name} picker={picker} onChange={(name) => onChange({ name })} />
      <LogoPicker
        value={team.logo}
        onChange={(logo) => onChange({ logo })}
        largestMb={LARGEST_LOGO_MB}
        tooLarge={{ en: 'Logo must be under 2 MB', ar: 'الحد الأقصى لحجم الشعار 2MB' }}
        uploadLabel={pick('Upload logo', 'رفع الشعار')}
        removeLabel={pick('Remove', 'حذف')}
      />
      <KitColorField label={colorLabel} value={team.color} onChange={(color) => onChange({ color })} />
    </div>
  );
}

interface ScoreFieldProps {
  label: string;
  /**
   * A whole number from 0 to 999 is what the field sends; an emptied field counts as 0.
   */
  value: number;
  onChange: (score: number) => void;
}

/**
 * The typed text is cut to its leading digits, three at most: "12a" gives 12, "1234" gives 123,
 * "07" gives 7. With no digit in front the pattern still matches, with empty text, and Number
 * turns that into 0, so NaN cannot come out. latinDigits has to run first, since \d matches 0 to 9
 * alone.
 */
function ScoreField({ label, value, onChange }: ScoreFieldProps) {
  return (
    <Field label={label}>
      <TextInput
        inputMode="numeric"
        value={value}
        // The first digit takes the place of the 0.
        onFocus={(event) => event.target.select()}
        onChange={({ target }) => onChange(Number(/^\d{0,3}/.exec(latinDigits(target.value.trim()))?.[0]))}
      />
    </Field>
  );
}
