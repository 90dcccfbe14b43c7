// A guest who is cut off from a match that may well go on. It looks for the way back by itself, and for a result that has
// come meanwhile. The old connection is still heard, and does when the host has only slept for a moment.
import { type Backend, connectBackend, doc, serverNow } from '../../../../base/backend';
import { roomService } from '../../../../base/net/room-service';
import type { DuelGuest } from '../../../../base/net/transport';
import { report } from '../../../../game/core/report';
import { matchLog } from '../../host/log';
import type { GuestRecord } from '../guest-record';
import { isResultOf, payFoundResult } from '../lost-match';
import { breakOff, endForDrop, hasHeardEnd, leaveMatch } from './endings';
import { guestRecordOf } from './guest-notes';
import { openSearchPanel } from './panels';
import type { MatchRun } from './state';

const SEARCH_MS = { inAll: 20_000, attempt: 8000 };
/** One who was only cut off has heard the host a moment ago. */
const SILENT_MS = 3000;

/** For one who has fallen, and for one without a way back, the match is over. */
export function loseHost(run: MatchRun): void {
  if (run.wayBack || hasHeardEnd(run)) return;
  if (run.outAt !== null || !seekWayBack(run)) endForDrop(run, 'drop');
}

/** False when there is none to look for. */
export function seekWayBack(run: MatchRun): boolean {
  const record = guestRecordOf(run);
  const { net } = run;
  if (!record || net.role === 'host') return false;
  const life = run.life.child();
  const since = performance.now();
  const hearsHost = () => net.snapAgeMs < performance.now() - since;

  function giveUp(): void {
    if (hearsHost()) life.end();
    else endForDrop(run, 'drop');
  }

  function leave(): void {
    if (hearsHost()) leaveMatch(run, 'way-back-leave');
    else endForDrop(run, 'drop');
  }

  matchLog('way-back');
  life.add(openSearchPanel(leave, net.snapAgeMs > SILENT_MS, run.style !== 'ranked').close);
  life.after(SEARCH_MS.inAll, giveUp);
  life.add(() => {
    run.wayBack = null;
  });
  run.wayBack = {
    life,
    check: () => hearsHost() && isPlayedByMyself(run) && life.end(),
  };
  search(run, net, record).catch((error) => report('net.wayBack', error));
  return true;
}

function isPlayedByMyself({ frame, net }: MatchRun): boolean {
  const own = frame?.fighters[net.mySlot];
  return !own?.bot || Boolean(own.el);
}

async function search(run: MatchRun, net: DuelGuest, record: GuestRecord): Promise<void> {
  const life = run.wayBack?.life;
  const backend = await connectBackend(SEARCH_MS.inAll).catch(() => null);
  if (!life || life.ended || backend?.uid !== record.uid) return;
  const makeWay = () => breakOff(run);
  const { roomId, uid } = record;
  life.add(
    backend.watch(
      doc('dropResult', roomId, uid),
      (found) => !life.ended && isResultOf(record, found) && payFoundResult(run.match, found, makeWay),
    ),
  );
  while (!life.ended) {
    const endAttempt = await askHost(backend, net, record).catch(() => () => {});
    life.add(endAttempt);
    await life.wait(SEARCH_MS.attempt);
    endAttempt();
  }
}

/** The host answers as soon as it reads the request, be it after a sleep. */
async function askHost(backend: Backend, net: DuelGuest, { roomId, uid, slot, seats }: GuestRecord) {
  const sigId = `rejoin-${uid}-${Math.floor(serverNow())}`;
  const signal = roomService(backend).makeSignal(roomId, 'guest', sigId, { expect: seats[0] ?? undefined });
  await backend.set(doc('rejoin', roomId, uid), { uid, slot, sigId, joinedAt: serverNow() });
  const end = net.comeBack(signal, uid);
  signal.connect().catch((error) => report('net.signal.connect', error));
  return end;
}
