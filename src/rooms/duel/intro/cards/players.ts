// Whose cards an intro shows, and in which teams.
import { S } from '../../../../base/save';
import type { PlayerCardData } from '../../../../base/ui/player-card';
import { own } from '../../../../game/core/own';
import { t } from '../../../../game/core/texts';
import { botCard, cardWire, plainCard, sanitizeCard } from '../../../../game/meta/player-card';
import { SPECIES } from '../../../../game/rules/creatures';
import type { CardIntroKind, IntroCard } from '../types';

const TEAM_COLOURS = ['#3aa0ff', '#ff4d5e', '#40d67a', '#ffb020', '#b36bff', '#ff7ad9'];
/** What the player's own seat is called where nobody named it. */
const STAND_IN_NAMES = ['', 'You', 'Host'];

/** Without teams, everyone is in one group. With them, the player's own comes first. */
export function groupPlayers(
  kind: CardIntroKind,
  entries: readonly IntroCard[],
  mode: string,
): PlayerCardData[][] {
  if (kind === 'solo' || kind === 'found') return [entries.map((entry) => cardDataOf(entry, mode))];
  const teams = new Map<unknown, IntroCard[]>();
  // An entry without a team is its own key, so it makes a team of one. The map keeps teams in the
  // order in which they first appear.
  for (const entry of entries)
    teams.set(entry.team ?? entry, [...(teams.get(entry.team ?? entry) ?? []), entry]);
  // The sort is stable, so only the player's own team moves. It happens before the cut to two
  // sides and before the colours are given, so that team is always kept and always has the first
  // colour.
  const isOurs = (team: IntroCard[]) => Number(team.some(({ isLocal }) => isLocal));
  return [...teams.values()]
    .sort((one, other) => isOurs(other) - isOurs(one))
    .slice(0, kind === 'versus' ? 2 : undefined)
    .map((team, index) =>
      team.map((entry) => ({ ...cardDataOf(entry, mode), team: TEAM_COLOURS[index % TEAM_COLOURS.length] })),
    );
}

/**
 * What the entry brings goes first. The usual card fills in where `sanitizeCard` returns nothing,
 * and the usual trophies where there are none.
 */
function cardDataOf(entry: IntroCard, mode: string): PlayerCardData {
  const { sp, stage = 1, lvl = 1, name = '', isLocal } = entry;
  const usual = usualCardOf(entry, mode);
  return {
    sp,
    stage,
    lvl,
    isLocal,
    name: isLocal && STAND_IN_NAMES.includes(name) ? S.name || t('pcard.you-name') : name,
    type: entry.type ?? own(SPECIES, sp)?.type,
    card: sanitizeCard(entry.card) ?? usual.card,
    trophies: entry.trophies ?? usual.trophies,
  };
}

function usualCardOf({ name, sp, lvl, isLocal, isReal }: IntroCard, mode: string) {
  if (isLocal) return { card: cardWire(S), trophies: S.trophies };
  // A real player is never given invented values: a plain card, and no trophies.
  if (isReal) return { card: plainCard(), trophies: null };
  // The same name, species, level and mode always give the same text here. A missing name counts
  // as `bot`, and a level of 0 as 1.
  return botCard([name || 'bot', sp, lvl || 1, mode].join('|'), { lvl, sp, baseTro: S.trophies });
}
