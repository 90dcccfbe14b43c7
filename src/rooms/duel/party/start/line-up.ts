// Who fights in each of the party's modes, and under which rules. The party stands first, its leader in front.
import type { MatchParams } from '../../../../base/net/transport';
import type { Member } from '../../../../game/meta/party/members';
import { fighterCount, PARTY_MODES, type PartyMode } from '../../../../game/meta/party/modes';
import { orFriend } from '../../../../game/meta/party/start';
import { santaMatchOptions } from '../../../../game/meta/seasons/santa';
import { pickSanta } from '../../../../game/sim';
import { soundPick } from '../../../../game/wire/peer/messages';
import { maps } from '../../match/arena-choice';
import { askedHeistSeconds } from '../../match/event-starts';
import { makeFillBots } from '../../match/fill-bots';
import { NO_RING } from '../../match/kinds';
import { heistRoster, santaRoster } from '../../match/line-ups';
import { freshSeed } from '../../match/seats';
import type { OwnFighter } from '../../types';

/** For a species that only a newer game knows. */
const STAND_IN = { sp: 'blazelion', lvl: 1, stage: 0 } as const;

/** A seat's creature is its guest's own word, so it gets the same check as a pick. */
export function fighterOf({ creature, name }: Pick<Member, 'creature' | 'name'>): OwnFighter {
  return { ...(soundPick(creature) ?? STAND_IN), name: orFriend(name) };
}

export function lineUp(mode: PartyMode, people: readonly OwnFighter[]): OwnFighter[] {
  const players = [...people, ...botsFor(mode, people)];
  if (mode === 'santa') return players;
  const [teamSize] = PARTY_MODES[mode].sides;
  return players.map((player, seat) => ({ ...player, team: Math.floor(seat / teamSize) }));
}

export function partyMatchParams(mode: PartyMode, players: readonly OwnFighter[]): MatchParams {
  if (mode === 'heist') return heistParams();
  if (mode === 'santa') return santaParams(players);
  const hasTeams = mode !== 'versus';
  return {
    ...maps.mapParams(hasTeams ? 'team' : 'ffa'),
    teamMode: hasTeams,
    duos: hasTeams,
    shards: hasTeams,
  };
}

function botsFor(mode: PartyMode, people: readonly OwnFighter[]): OwnFighter[] {
  const missing = fighterCount(mode) - people.length;
  if (mode === 'santa') return santaRoster(people[0]).bots.slice(0, missing);
  if (mode !== 'heist') return makeFillBots(missing);
  const { allies, rivals } = heistRoster(people[0]);
  return [...allies.slice(0, missing - rivals.length), ...rivals];
}

function heistParams(): MatchParams {
  const duration = askedHeistSeconds();
  return {
    arenaKind: maps.pickHeistKind(),
    arenaKindCap: 'mapPack',
    arenaKindFallback: 'heist',
    ring: NO_RING,
    mapId: null,
    shards: false,
    teamMode: true,
    duos: false,
    rules: { heist: {}, timed: duration > 0 ? { duration } : {} },
  };
}

/** The giant is drawn here, so that the wheel and the match agree on every device. */
function santaParams(players: readonly OwnFighter[]): MatchParams {
  return { ...santaMatchOptions(pickSanta(freshSeed(), players.length)), teamMode: false, duos: false };
}
