// A match runs on its host's device, also when nobody looks at it there: while the page is hidden, and after the host's
// own player has gone elsewhere. The browser draws no frames then, so another clock steps it.

import type { DuelHost } from '../../../../base/net/transport';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { steadyTicks } from '../../../../base/platform/steady-ticks';
import { isAway, onAway } from '../../../../base/platform/visibility';
import { attempt } from '../../../../game/core/report';
import { blankInput, FIXED_DT } from '../../../../game/sim';
import { matchLog } from '../../host/log';
import { duel } from '../../state';
import { writeDropResults } from '../drop-results';
import type { SeatUids } from '../hooks';
import { followEnd, HOST_STAYS_MS } from './endings';
import type { MatchRun } from './state';

const STEP_MS = FIXED_DT * 1000;

/** A bot plays for the host until the page shows again. */
export function playWhileHidden(run: MatchRun): void {
  let hidden: Lifetime | undefined;

  function follow(isHidden: boolean): void {
    hidden?.end();
    hidden = isHidden ? run.life.child() : undefined;
    if (hidden) playOn(run, hidden);
  }

  run.life.add(onAway(follow));
  if (isAway()) follow(true);
}

function playOn(run: MatchRun, hidden: Lifetime): void {
  const { net } = run;
  if (net.role !== 'host') return;
  matchLog('hidden-host');
  if (!net.state?.fighters[0].isBot) {
    net.awayLocal();
    hidden.add(() => net.resumeLocal());
  }
  steadyTicks(hidden, STEP_MS, () => {
    run.frame = net.getRenderState();
    net.setLocalInput(blankInput());
    net.tick();
    // The view could only play them all at once, when it is too late.
    run.events.length = 0;
    attempt('net.loop.tick', () => followEnd(run, performance.now()));
  });
}

/** Null unless the match can go on for others after its host's player has left. */
export function hostForOthers({ net, options, style, ending }: MatchRun): DuelHost | null {
  const goesOn = net.role === 'host' && style !== 'ranked' && !ending && !net.isClosed;
  return goesOn && matters(net, options.seatUids ?? []) ? net : null;
}

/** Until it is over, or this device begins another match. `connection` is the transport's lifetime. */
export function playOnUnseen(net: DuelHost, { options }: MatchRun, connection: Lifetime): void {
  const { matchRoomId, seatUids } = options;
  let isOver = false;

  function step(): void {
    net.setLocalInput(blankInput());
    net.tick();
    if (isOver) return;
    isOver = net.state?.over === true;
    if (isOver) endWell();
    else if (!matters(net, seatUids ?? [])) connection.end();
  }

  function endWell(): void {
    writeDropResults(net, matchRoomId, seatUids);
    connection.after(HOST_STAYS_MS, () => connection.end());
  }

  matchLog('host-unseen');
  net.awayLocal();
  duel.endUnseenMatch = () => connection.end();
  connection.add(() => {
    duel.endUnseenMatch = null;
  });
  steadyTicks(connection, STEP_MS, step);
}

/** Somebody is still there, or waits for what a bot makes of their seat. */
function matters(net: DuelHost, seatUids: SeatUids): boolean {
  const isInPlay = (seat: number) => net.state?.fighters[seat]?.eliminated === false;
  if (!net.state || net.state.over) return false;
  return net.guestSlotCount > 0 || seatUids.some((uid, seat) => seat > 0 && uid && isInPlay(seat));
}
