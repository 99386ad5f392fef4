import DashboardView from '../dashboard/DashboardView';
import { buildAllReportsDemo } from '../model/samples/allReportsDemo';
import { buildCrowdedMatch } from '../model/samples/crowdedMatch';
import { buildLiveHandballMatch } from '../model/samples/liveHandballMatch';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import { LookSwitches, showPage } from './showPage';

/**
 * "?crowded" has long names and many events, "?crowded=5000" as many, "?crowded=individual" the same on the board for
 * single players. "?sport=handball" is a handball match, "?live" one that was tagged live, "?empty" one that nobody tagged. "?viewer" shows what a viewer
 * of a shared match sees.
 */
const options = new URLSearchParams(window.location.search);
const sport = options.get('sport') === 'handball' ? 'handball' : 'football';

const demo = buildAllReportsDemo();
const phases = demo.events.filter(({ panelKind }) => panelKind === 'phases');
const crowded = buildCrowdedMatch(sport, Number(options.get('crowded')) || undefined);
const scouted = crowded.events.map((event) => ({
  ...event,
  ...(sport === 'handball'
    ? { panelId: 'panel-handball-individual', panelName: 'Handball Individual' }
    : options.get('crowded') === 'individual'
      ? { panelId: 'panel-individual-2', panelName: 'Individual' }
      : { panelId: 'panel-scouting', panelName: 'Scouting' }),
}));
const LONG_NAMES = {
  home: 'نادي الاتحاد الرياضي الثقافي الاجتماعي بالمنطقة الشرقية',
  away: 'Sportgemeinschaft Wolfenbüttel-Braunschweiger Handballfreunde',
};
const live = buildLiveHandballMatch({ names: options.has('crowded') ? LONG_NAMES : {} });
const played = options.has('live')
  ? live
  : options.has('crowded') || sport === 'handball'
    ? { ...crowded, events: sport === 'handball' ? scouted : [...phases, ...scouted] }
    : demo;

showPage(
  <StaticMatchProvider
    match={played.match}
    events={options.has('empty') ? [] : played.events}
    players={[...played.homePlayers, ...played.awayPlayers]}
  >
    <div className="flex h-dvh flex-col">
      <div className="border-b bg-card px-3 py-1.5">
        <LookSwitches />
      </div>
      <main className="min-h-0 flex-1">
        <DashboardView viewerPanels={options.has('viewer') ? demo.panels : undefined} />
      </main>
    </div>
  </StaticMatchProvider>,
);
