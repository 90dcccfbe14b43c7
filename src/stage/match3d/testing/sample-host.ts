// The other end of an online match: a simulation among bots whose snapshots are handed out as world records.
import { createDuel, type DuelEvent, type DuelState, snapshot, step } from '../../../game/sim';
import { type MatchRequest, simOptionsFromRequest } from '../../../game/wire/match-request';
import type { NetRenderState, RemoteSetup } from '../../../game/wire/remote-view';

export class SampleHost {
  readonly state: DuelState;
  readonly setup: RemoteSetup;

  /** Slots 0 and 1 count as people; the viewer sits in slot 1. */
  constructor(request: MatchRequest, seat: Partial<RemoteSetup> = {}) {
    const { seed, opts } = request;
    this.state = createDuel({
      ...simOptionsFromRequest(request),
      players: request.players.map((player) => ({ ...player, isBot: true })),
    });
    const players = request.players.map((player, slot) => ({ ...player, isBot: slot > 1 }));
    const { mapId, shards, teamMode, duos, arena, arenaKind: ak } = opts;
    const mf = Boolean(opts.rules?.mapFeatures);
    this.setup = {
      seed,
      players,
      mapId,
      shards,
      teamMode,
      duos,
      arena,
      ak,
      mf,
      mySlot: 1,
      role: 'guest',
      ...seat,
    };
  }

  /** Through JSON, as it would travel. */
  record(): { rs: NetRenderState; evs: DuelEvent[] } {
    const { f, p, ev, ...rest } = snapshot(this.state);
    return JSON.parse(JSON.stringify({ rs: { ...rest, fighters: f, projectiles: p }, evs: ev }));
  }

  tick(): { rs: NetRenderState; evs: DuelEvent[] } {
    step(this.state, []);
    return this.record();
  }
}
