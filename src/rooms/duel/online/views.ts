// Asks the gate for the view of an online match, and opens it for a player or a spectator.
import type { DuelNet } from '../../../base/net/transport';
import { attempt } from '../../../game/core/report';
import type { LiveKind, SlotCosmetics } from '../../../game/wire/match-request';
import { netKindFor } from '../../../stage/gate/modes';
import { myCos, withSantaCostume } from '../cosmetics';
import { matchLog } from '../host/log';
import { OnlineView } from '../host/online-view';
import { take } from '../host/play';
import { busy, host } from '../host/state';
import type { OwnFighter } from '../types';

interface ViewWish {
  /** The player's own, as the save has it: only there it may wear a hat of its own. */
  fighter?: OwnFighter;
  isRanked?: boolean;
  isRetry?: boolean;
  /** The seat that a spectator starts on. */
  follow?: number;
}

export function kindOf(net: DuelNet, isRanked = false): LiveKind | null {
  const { players = [], teamMode, duos } = net.matchSetup ?? {};
  const room = { players, teamMode: Boolean(teamMode), duos: Boolean(duos) };
  return netKindFor(room, { santa: net.santaIdx >= 0, ak: net.arenaKind, ranked: isRanked });
}

/** The view, or the reason why there is none. */
export function openView(
  net: DuelNet,
  { fighter, isRanked, isRetry, follow = 0 }: ViewWish = {},
): OnlineView | string {
  const kind = kindOf(net, isRanked);
  if (!kind || !net.matchSetup || busy()) return 'unmapped';
  const isTaken = take(kind, { online: true, net3d: true, retryLow: isRetry });
  matchLog('net-decision', { kind, ...host.lastDecision });
  if (!isTaken) return host.lastDecision?.reason ?? 'error';

  const guest = net.role === 'guest' ? net : undefined;
  const spectator = guest?.isSpectator === true;
  const mySlot = spectator ? (net.players[follow] ? follow : 0) : net.mySlot;
  return new OnlineView({
    kind,
    isRetry,
    setup: { ...net.matchSetup, mySlot, role: net.role, spectator },
    cos: withSantaCostume(
      spectator ? guest.specCos : ownCosmetics(mySlot, fighter ?? net.players[mySlot]),
      net.santaIdx,
    ),
    rtt: () => Math.round(guest?.roundTripMs ?? 0),
    quality: () => guest?.netQuality ?? 'good',
  });
}

function ownCosmetics(slot: number, fighter: OwnFighter): Record<string, SlotCosmetics> {
  const worn = attempt('cosmetics.own', () => myCos(fighter));
  return worn ? { [slot]: worn } : {};
}
