/*
 * Sets up the stored rows for one live tagging session, then saves the boot config and the chosen
 * camera. The ids are made beforehand by newLiveSessionIds and handed to createLiveSession with
 * the plan, so a caller who keeps them can repeat a failed attempt on the same project and match.
 * The steps are awaited in order: project, match, squad. A rejection ends the run there, and the
 * boot config and the camera are not touched.
 */
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { Sport } from '../../core/data/records';
import { pickNow } from '../../core/texts/lang';
import { localDate } from '../../core/texts/localDate';
import { newUuid } from '../../core/uuid';
import { rememberCamera } from '../../session/live/cameraList';
import { seedDefaultSquad } from '../../session/live/defaultSquad';
import { type LiveTagOptions, saveLiveTagBootConfig } from '../../session/live/liveTagBoot';
import { createMatch } from '../../session/match/createMatch';

export interface LiveSessionPlan extends LiveTagOptions {
  userId: string;
  /** A project that is there already; else one is made under the name. */
  projectId: string | null;
  projectName: string;
  homeTeam: string;
  awayTeam: string;
  competition: string;
  sport: Sport;
}

export interface LiveSessionIds {
  projectId: string;
  matchId: string;
}

/**
 * Call it once per session and keep the result. New ids for a second try would begin another
 * match.
 */
export const newLiveSessionIds = (projectId: string | null): LiveSessionIds => ({
  projectId: projectId ?? newUuid(),
  matchId: newUuid(),
});

/** Project, match and squads. Trying again with the same ids goes on where it failed. */
export async function createLiveSession(plan: LiveSessionPlan, ids: LiveSessionIds): Promise<void> {
  const { userId, sport } = plan;
  const adapter = getDataAdapter();
  const homeTeam = plan.homeTeam.trim();
  const awayTeam = plan.awayTeam.trim();
  const competition = plan.competition.trim();
  // An existing project is left as it is, name included; ids.projectId then carries its id.
  if (!plan.projectId) {
    // An upsert, so a second try with the same id does not fail on the row the first one left.
    await adapter.upsert('projects', {
      id: ids.projectId,
      user_id: userId,
      name: plan.projectName.trim(),
      description: pickNow('Live Tag session', 'جلسة تاج مباشر'),
    });
  }
  await createMatch({
    id: ids.matchId,
    project_id: ids.projectId,
    user_id: userId,
    home_team_name: homeTeam,
    away_team_name: awayTeam,
    competition: competition || pickNow('Live Tag', 'تاج مباشر'),
    venue: pickNow('Live camera', 'مباشر / كاميرا'),
    match_date: localDate(),
    status: 'active',
    sport,
  });
  await seedDefaultSquad({
    matchId: ids.matchId,
    userId,
    homeTeam,
    awayTeam,
    sport,
    newId: newUuid,
    insertMany: (table, rows) => adapter.insertMany(table, rows),
    countPlayers: async () => (await adapter.select('players', { match_id: ids.matchId })).length,
  });
  const { facingMode, deviceId = null, audio, resolution, resetClock, autoHalfStart } = plan;
  // The competition goes in as typed, or undefined when blank. The fallback title is put in the
  // match row alone.
  saveLiveTagBootConfig({
    ...ids,
    facingMode,
    deviceId,
    audio,
    resolution,
    resetClock,
    autoHalfStart,
    competition: competition || undefined,
    homeTeam,
    awayTeam,
    createdAt: Date.now(),
  });
  rememberCamera(deviceId);
}
