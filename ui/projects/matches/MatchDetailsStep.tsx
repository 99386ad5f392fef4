/*
 * Shows the step of a new match where teams, competition, place, sport and date are entered, with
 * two ways on: straight to tagging or to the squads. The draft belongs to the parent. Edits are
 * sent as functions from the current draft to the next, so two edits made before a new render
 * build on each other instead of the later one undoing the first. The squads are not edited here;
 * the named players are merely counted for a button's label.
 */
import { ArrowRight, Tag } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { Card } from '../../core/controls/Card';
import type { Sport, TeamSide } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { usePick } from '../../core/texts/lang';
import { TeamBadge } from '../teams/TeamBadge';
import { KitColorField } from './KitColorField';
import { SportField, TeamNameField, TextField } from './MatchFields';
import { type MatchDraft, namedPlayers, withSport } from './newMatch';

interface MatchDetailsStepProps {
  draft: MatchDraft;
  /**
   * The function must return a new draft and leave the given one unchanged, as with a React state
   * updater.
   */
  onChange: (change: (draft: MatchDraft) => MatchDraft) => void;
  /**
   * The sport field appears from two entries on; with one or none there is nothing to choose, and
   * the draft keeps its sport.
   */
  sports: Sport[];
  /**
   * Holds back both buttons while the parent is at work, so neither way on can be started twice.
   * The fields stay open to typing.
   */
  busy: boolean;
  /**
   * Gives the library button for a side. What a pick there changes is up to the parent and does
   * not pass through the handlers below.
   */
  picker: (side: TeamSide) => ReactNode;
  onStartTagging: () => void;
  onContinue: () => void;
}

export function MatchDetailsStep({
  draft,
  onChange,
  sports,
  busy,
  picker,
  onStartTagging,
  onContinue,
}: MatchDetailsStepProps) {
  const pick = usePick();
  const isHandball = draft.sport === 'handball';
  // Decides the second button's label: with 0 named players it invites to enter some, from 1 on it
  // offers to review the squads and gives the number. Rows without a name do not count.
  const playerCount = namedPlayers(draft).length;
  // For fields at the top level of the draft, such as venue or date. The merge is one level deep,
  // so a team must not go through here, and a change of sport goes through withSport instead.
  const set = (change: Partial<MatchDraft>) => onChange((current) => ({ ...current, ...change }));
  // The same for both sides; what tells them apart is passed next to it.
  const team = { draft, onChange, picker };
  return (
    <>
      <Card title={pick('Match details', 'بيانات المباراة')}>
        <div className="grid gap-x-8 gap-y-5 sm:grid-cols-2">
          <TeamFields
            {...team}
            side="home"
            label={pick('Home team', 'الفريق المضيف')}
            placeholder={pick('e.g. Barcelona', 'مثال: برشلونة')}
            colorLabel={pick('Home jersey color', 'لون تشيرت المضيف')}
          />
          <TeamFields
            {...team}
            side="away"
            label={pick('Away team', 'الفريق الضيف')}
            placeholder={pick('e.g. Real Madrid', 'مثال: ريال مدريد')}
            colorLabel={pick('Away jersey color', 'لون تشيرت الضيف')}
          />
          <TextField
            label={pick('Competition', 'المسابقة')}
            placeholder={pick('e.g. La Liga', 'الدوري الإسباني')}
            value={draft.competition}
            onChange={(competition) => set({ competition })}
          />
          <TextField
            label={isHandball ? pick('Arena', 'القاعة') : pick('Venue', 'الملعب')}
            placeholder={pick('e.g. Camp Nou', 'كامب نو')}
            value={draft.venue}
            onChange={(venue) => set({ venue })}
          />
          {sports.length > 1 && (
            <SportField
              sport={draft.sport}
              choices={sports}
              hint={
                isHandball
                  ? pick(
                      'Handball: 7 players incl. goalkeeper, dedicated tag panels and dashboard.',
                      'كرة يد: 7 لاعبين مع الحارس، لوحات تاج ولوحة تحكم مخصّصة.',
                    )
                  : pick(
                      'Football: 11 players, current default panels.',
                      'كرة قدم: 11 لاعباً، اللوحات الافتراضية الحالية.',
                    )
              }
              onChange={(sport) => onChange((current) => withSport(current, sport))}
            />
          )}
          <TextField
            type="date"
            label={pick('Match date', 'تاريخ المباراة')}
            value={draft.date}
            onChange={(date) => set({ date })}
          />
        </div>
      </Card>
      <div className="flex flex-wrap items-center gap-3">
        <Button variant="primary" size="lg" icon={<Tag aria-hidden />} busy={busy} onClick={onStartTagging}>
          {pick('Go to match tagging', 'الذهاب لتاج المباراة')}
        </Button>
        <Button size="lg" disabled={busy} onClick={onContinue}>
          {playerCount > 0
            ? pick(
                `Review squads (${counted(playerCount, 'player')})`,
                `مراجعة التشكيلة (اللاعبون: ${playerCount})`,
              )
            : pick('Continue — enter players (optional)', 'متابعة — تسجيل اللاعبين (اختياري)')}
          <ArrowRight className="rtl:rotate-180" aria-hidden />
        </Button>
      </div>
      <p className="text-muted-foreground text-xs">
        {pick(
          'Pick teams "From library" to fill names, logos and squads automatically. Squads are optional.',
          'اختر الفرق "من المكتبة" لملء الأسماء والشعارات والتشكيلة تلقائياً. التشكيلة اختيارية.',
        )}
      </p>
    </>
  );
}

/**
 * Takes the three shared props from the step's own interface, so their types cannot drift apart.
 */
interface TeamFieldsProps extends Pick<MatchDetailsStepProps, 'draft' | 'onChange' | 'picker'> {
  side: TeamSide;
  label: string;
  placeholder: string;
  colorLabel: string;
}

/**
 * The fields of one side. The name field of the home team takes the focus when the step opens; the
 * away team must not ask for it too. The badge is shown once the team has a logo, and there is no
 * upload here.
 */
function TeamFields({ draft, onChange, picker, side, label, placeholder, colorLabel }: TeamFieldsProps) {
  // These values are for display. The changes below start from the current draft instead, which
  // may be newer than this render.
  const { name, logo, color } = draft[side];
  // Merges on two levels: set({ name: 'Reds' }) for the home side keeps its colour, logo and
  // players, and the away team stays the same object.
  const set = (change: Partial<MatchDraft[TeamSide]>) =>
    onChange((current) => ({ ...current, [side]: { ...current[side], ...change } }));
  return (
    <div className="flex min-w-0 flex-col gap-4">
      <TeamNameField
        autoFocus={side === 'home'}
        label={label}
        name={name}
        placeholder={placeholder}
        logo={logo && <TeamBadge name={name} logo={logo} className="size-8" />}
        picker={picker(side)}
        onChange={(typed) => set({ name: typed })}
      />
      <KitColorField label={colorLabel} value={color} onChange={(chosen) => set({ color: chosen })} />
    </div>
  );
}
