/*
 * Shows the tagging boards side by side, each in a section of chosen width, with sample squads and
 * state that lasts as long as the page. Each view keeps its own board, recordings and pending tag,
 * and answers presses by changing them. What the individual panels hand over as a finished tag is
 * written into the title of the document, where it can be read. The edited variants take their
 * operations from the local editing hook.
 */
import { type ReactNode, useState } from 'react';
import { Toasts } from '../core/controls/Toasts';
import type { Player, Sport, TeamSide } from '../core/data/records';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { needsGoalMouth } from '../model/eventTypes';
import { createTagButton, isDetailedFlowPanel, type TagButtonConfig, type TagPanel } from '../model/tagPanel';
import { BUTTON_SHAPES } from '../tagging/buttons/buttonStyle';
import { MainTagChips, MainTagWithSubTags } from '../tagging/buttons/MainTagWithSubTags';
import { PendingSubTagCard } from '../tagging/buttons/PendingSubTagCard';
import { TagButton } from '../tagging/buttons/TagButton';
import { FreeBoardCanvas } from '../tagging/free/FreeBoardCanvas';
import { QuickIndividualPanel } from '../tagging/individual/QuickIndividualPanel';
import { RecordFirstIndividualPanel } from '../tagging/individual/RecordFirstIndividualPanel';
import { NO_ANSWERS } from '../tagging/press/individualTag';
import type { PendingSubTagPick, QuickIndividualPending, TagRecording } from '../tagging/press/pressState';
import { staticSubTagGroupsFor } from '../tagging/press/subTagOffers';
import { toggleSubTag } from '../tagging/press/toggleSubTag';
import { EditedFree, EditedGrid } from './editMode';
import { LookSwitches, showPage } from './showPage';
import { useLocalEditing } from './useLocalEditing';

/**
 * The place in a list becomes the player's place in the squad. Football has 16 players and
 * handball 10, so both have the ids up to "home-9".
 */
const POSITIONS: Record<Sport, string[]> = {
  football: 'GK RB CB CB LB CDM CM CM RW ST LW GK CB CAM CM ST'.split(' '),
  handball: 'GK LB CB RB LW RW P GK CB LW'.split(' '),
};

/**
 * The tenth player wears 99 but is still called Player 10. The ids count from 0, so his ends in 9.
 */
const squad = (teamId: TeamSide, sport: Sport): Player[] =>
  POSITIONS[sport].map((position, index) => ({
    id: `${teamId}-${index}`,
    name: `Player ${index + 1}`,
    number: index === 9 ? 99 : index + 1,
    position,
    teamId,
  }));

const squadProps = (sport: Sport) => ({
  sport,
  homePlayers: squad('home', sport),
  awayPlayers: squad('away', sport),
  homeJerseyColor: '#1E3A5F',
  awayJerseyColor: '#9F1239',
});

/**
 * Shared by the views that record first, and made once so that the squads stay the same objects.
 */
const FOOTBALL = squadProps('football');

/**
 * The id must belong to a default board of that sport. The cast hides the undefined that find
 * gives for an unknown one, and the callers read the buttons straight away.
 */
const boardNamed = (sport: Sport, id: string) =>
  createDefaultPanelsForSport(sport).find((board) => board.id === id) as TagPanel;

/**
 * The moment of the event is the end of the clip, which starts 22.3 seconds earlier. The pending
 * tags below are built on it, so they need no video.
 */
const CLIP = {
  eventId: 'event',
  startClip: 12.9,
  endClip: 35.2,
  timestamp: 35.2,
  videoId: 'video',
  teamId: 'home' as const,
};

/** About the height that a board has in the application. */
const ROOM = 'flex h-[clamp(420px,70vh,720px)] flex-col gap-2';

function RecordFirst({ isEdited = false }) {
  // The function runs for the first render alone, so edits to the board outlast later renders.
  const { board, editing } = useLocalEditing(() => boardNamed('football', 'panel-individual-2'));
  return (
    <div className={ROOM}>
      <RecordFirstIndividualPanel
        {...FOOTBALL}
        selectedTeamId="home"
        buttons={board.buttons}
        groups={board.groups}
        getCurrentTime={() => performance.now() / 1000}
        claimVideo={() => 'video'}
        activeVideoId="video"
        lastTimeIn={() => null}
        onVideoLeft={() => {}}
        onPlaybackChange={() => {}}
        onKeep={() => {}}
        onWithdraw={() => {}}
        onCommit={(commit) => {
          // The whole button would swamp the title, so its id takes its place.
          document.title = JSON.stringify({ ...commit, btn: commit.btn.id });
          return true;
        }}
        onEditButton={isEdited ? editing.editButton : undefined}
      />
    </div>
  );
}

function Phases() {
  // Kept in state so that the default boards are not built again with each press.
  const [board] = useState(() => boardNamed('football', 'panel-game-phases'));
  const [recordings, setRecordings] = useState<TagRecording[]>([]);
  // Starts with a tag already waiting, so the card shows without a press. Its sub-tags can be
  // toggled, while confirming and cancelling leave it open.
  const [pending, setPending] = useState<PendingSubTagPick>(() => ({
    ...CLIP,
    btnId: 'gp-build-up',
    label: 'Build Up',
    color: '#14532D',
    textColor: '#fff',
    eventType: 'phase-build-up',
    staticSubTagGroups: [{ category: 'Outcome', values: ['Success', 'Unsuccess'] }],
    subTags: [],
    chips: [],
  }));
  // At most one recording runs. A press on another button replaces it, and a second press on the
  // same button ends it: Build Up, then High Press leaves High Press, and High Press again leaves
  // none.
  const press = (buttonId: string) =>
    setRecordings((now) =>
      now.some((recording) => recording.buttonId === buttonId)
        ? []
        : [
            {
              eventId: 'event',
              buttonId,
              startTime: 0,
              pressedAt: 0,
              videoId: 'video',
              teamId: 'home',
              playerId: '',
            },
          ],
    );
  return (
    <div className={ROOM}>
      <PendingSubTagCard
        pending={pending}
        onToggle={(category, value) =>
          setPending((now) => ({ ...now, subTags: toggleSubTag(now.subTags, category, value) }))
        }
        onConfirm={() => {}}
        onCancel={() => {}}
      />
      <FreeBoardCanvas
        panel={board}
        activeRecordings={recordings}
        activeDescriptors={new Set(['gp-success'])}
        onPress={press}
      />
    </div>
  );
}

/**
 * One button for each shape, with the other traits cycling at different paces so that they mix.
 * The fourth, at index 3, shows 33 clicks, no points, manual mode and 4 seconds after the press.
 */
const SHAPED = BUTTON_SHAPES.map(({ value, label }, index) =>
  createTagButton({
    id: value,
    label: label.en,
    shape: value,
    shortcut: 'P',
    clickCount: index * 11,
    pointsValue: index % 3,
    mode: (['manual', 'auto', 'label'] as const)[index % 3],
    postDuration: index % 2 ? 4 : 0,
  }),
);

/**
 * The event type is id, label and type at once. The type decides which sub-tags the grid asks for
 * below.
 */
const GRID_BUTTONS = ['pass', 'gk-saved-shot', 'tackle', 'foul-committed', 'shot'].map((eventType) =>
  createTagButton({ id: eventType, label: eventType, eventType, shape: 'bevel3d', clickCount: 7 }),
);

function Grid() {
  // Shared by both grids, so a press in one ends the recording in the other.
  const [active, setActive] = useState<string | null>(null);
  // One button starts expanded, so its chips are visible from the beginning.
  const [expanded, setExpanded] = useState<string | null>('foul-committed');
  const [chips, setChips] = useState<ReadonlySet<string>>(new Set());
  const toggle = (id: string) => setActive((now) => (now === id ? null : id));
  // Undefined while nothing is expanded or when the id has no button, and then no chips are
  // rendered.
  const open = GRID_BUTTONS.find(({ id }) => id === expanded);
  // The button and its chips get their props from here, so both show the same pending tag and the
  // same lit chips. A tag is pending just while its button is the active one.
  const mainTag = (btn: TagButtonConfig) => ({
    btn,
    allButtons: GRID_BUTTONS,
    activeDescriptors: chips,
    pending:
      active === btn.id
        ? { ...CLIP, buttonId: btn.id, eventType: btn.eventType, subTags: [], chips: [] }
        : null,
    staticSubTagGroups: staticSubTagGroupsFor([], btn.eventType),
    // A press that brings a chip lights it, and it stays lit, because nothing here takes an id
    // out. A press without a chip starts or ends the recording. The set is copied, since React
    // skips a render when it gets the same object back.
    onPress: (id: string, chip?: object) => (chip ? setChips((now) => new Set([...now, id])) : toggle(id)),
  });
  return (
    <div className="space-y-4">
      <div className="grid auto-rows-[3.5rem] grid-cols-3 gap-3 [--caption:12px]">
        {SHAPED.map((config) => (
          <TagButton key={config.id} config={config} isRecording={active === config.id} onPress={toggle} />
        ))}
      </div>
      <div className="grid auto-rows-[3rem] grid-cols-3 gap-1.5 [--caption:12px]">
        {GRID_BUTTONS.map((btn) => (
          <MainTagWithSubTags
            key={btn.id}
            {...mainTag(btn)}
            isRecording={active === btn.id}
            isExpanded={expanded === btn.id}
            onToggleExpand={(id) => setExpanded((now) => (now === id ? null : id))}
          />
        ))}
      </div>
      {open && <MainTagChips {...mainTag(open)} onConfirmPending={() => {}} onCancelPending={() => {}} />}
    </div>
  );
}

interface QuickProps {
  sport: Sport;
  /**
   * Has to name a board of the sport above, as the lookup does not check it.
   */
  boardId: string;
  isEdited?: boolean;
}

function Quick({ sport, boardId, isEdited }: QuickProps) {
  // Kept in state because the squads depend on the sport of this view. They are not built again
  // when a player is picked or a tag is answered.
  const [squads] = useState(() => squadProps(sport));
  const { board, editing } = useLocalEditing(() => boardNamed(sport, boardId));
  // The sixth player, who exists in both sports, as does the ninth, who is suggested below.
  const [player, setPlayer] = useState('home-5');
  const [pending, setPending] = useState<QuickIndividualPending | null>(null);
  // Opens the questions for the pressed button. What must be asked comes from the button itself:
  // the receiver from its own flag, the goal mouth from its event type. A new press replaces a tag
  // that still waits, and its answers start empty.
  const press = (buttonId: string) => {
    const button = board.buttons.find(({ id }) => id === buttonId)!;
    setPending({
      ...CLIP,
      ...button,
      btnId: buttonId,
      needsReceiver: button.requiresReceiver,
      needsGoalMouth: needsGoalMouth(button.eventType),
      answers: NO_ANSWERS,
    });
  };
  return (
    <div className={ROOM}>
      <QuickIndividualPanel
        {...squads}
        selectedTeamId="home"
        selectedPlayerId={player}
        suggestedPlayerId="home-8"
        onSelectPlayer={setPlayer}
        buttons={board.buttons}
        groups={board.groups}
        detailed={isDetailedFlowPanel(board)}
        linkedSubButtons={[]}
        staticSubTagGroups={pending ? staticSubTagGroupsFor([board], pending.eventType, pending.btnId) : []}
        onPressButton={press}
        activeRecordings={new Set()}
        pending={pending}
        onAnswer={(change) => setPending((now) => now && { ...now, answers: change(now.answers) })}
        onCancelPending={() => setPending(null)}
        onConfirm={(result) => {
          // Confirming leaves the result in the title and closes the questions, so the next press
          // starts afresh.
          document.title = JSON.stringify(result);
          setPending(null);
        }}
        editing={isEdited ? editing : undefined}
      />
    </div>
  );
}

/**
 * The entries are components without props, so the page can render each in the same way. They are
 * made once, outside the page component: new functions in each render would be new component types
 * to React, and the boards would lose their state.
 */
const VIEWS: Record<string, () => ReactNode> = {
  scouting: () => <Quick sport="football" boardId="panel-scouting" />,
  handball: () => <Quick sport="handball" boardId="panel-handball-individual" />,
  record: () => <RecordFirst />,
  phases: Phases,
  grid: Grid,
  editedGrid: EditedGrid,
  editedFree: EditedFree,
  editedScouting: () => <Quick sport="football" boardId="panel-scouting" isEdited />,
  editedRecord: () => <RecordFirst isEdited />,
};

/** The boards as wide as the panel beside the video: `?view=record&width=420`. Without a view all of them. */
function TaggingPage() {
  const wanted = new URLSearchParams(location.search);
  // Without a view each name is compared with itself, so all pass. A name that is not in the list
  // leaves the page without boards.
  const views = Object.entries(VIEWS).filter(([name]) => (wanted.get('view') ?? name) === name);
  return (
    <main className="min-h-full space-y-3 p-3">
      <LookSwitches />
      <div className="flex flex-wrap items-start gap-4">
        {views.map(([name, View]) => (
          <section
            key={name}
            className="overflow-hidden bg-card p-2.5"
            style={{ width: Number(wanted.get('width') ?? 440) }}
          >
            <View />
          </section>
        ))}
      </div>
      <Toasts />
    </main>
  );
}

showPage(<TaggingPage />);
