/*
 * Prepares one lower-case text per event for searching, so that a search only has to look for a
 * part of it. Words that many events share are translated once per call and then taken from
 * memory, which lives no longer than the call.
 */
import type { Language, MatchEvent, Player, TeamSide } from '../core/data/records';
import { eventPerson, isPlayersEvent } from '../model/eventPerson';
import { type EventSequences, eventSequenceLabel, stripSequenceSuffix } from '../model/eventSequence';
import { displaySubTag } from '../model/subTagStats';
import { translateCleanLabel, translateLabel } from '../model/uiLabels';

/**
 * An empty panel name falls back to the kind as well, not just a missing one.
 */
export const boardBadge = (
  { panelName, panelKind }: Pick<MatchEvent, 'panelName' | 'panelKind'>,
  language: Language,
) => translateLabel(panelName || panelKind, language);

interface SearchedWith {
  players: readonly Player[];
  teamNames: Record<TeamSide, string>;
  sequences: EventSequences;
  language: Language;
}

/** Thousands of events have a few hundred names and sub-tags: each is put into words once. */
function remembered(textOf: (key: string) => string): (key: string) => string {
  const known = new Map<string, string>();
  return (key) => {
    // An empty text counts as known too, so a sub-tag that isn't shown is not worked out again.
    const text = known.get(key) ?? textOf(key);
    known.set(key, text);
    return text;
  };
}

/** For each event what a search finds it by, in lower case: its stored names, and all that its row shows. */
export function searchTexts(
  events: readonly MatchEvent[],
  { players, teamNames, sequences, language }: SearchedWith,
): Map<string, string> {
  const names = new Map(players.map(({ id, name }) => [id, name]));
  const translated = remembered((name) => translateCleanLabel(name, language));
  const subTagText = remembered((key) => {
    // The key is category and value joined by a line break, since the memory takes a single text.
    const [category = '', value = ''] = key.split('\n');
    const shown = displaySubTag(category, value, players, language);
    return shown ? `${shown.category}: ${shown.value}` : '';
  });
  return new Map(
    events.map((event) => {
      const label = eventSequenceLabel(event, sequences);
      // The name is translated without its sequence suffix, which is added again below. Labels
      // that differ in the suffix alone thus share one translation.
      const name = stripSequenceSuffix(label);
      const texts = [
        names.get(event.playerId) ?? eventPerson(event, players),
        teamNames[event.teamId],
        event.type,
        event.eventLabel,
        label,
        translated(name) + label.slice(name.length),
        isPlayersEvent(event) ? '' : boardBadge(event, language),
        event.notes,
        ...(event.subTags ?? []).map(({ category, value }) => subTagText(`${category}\n${value}`)),
      ];
      // The line breaks keep neighbouring texts apart, so a query typed on one line can't match
      // across two of them. A query has to be in lower case as well.
      return [event.id, texts.filter(Boolean).join('\n').toLowerCase()];
    }),
  );
}
