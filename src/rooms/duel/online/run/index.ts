// Plays one online match: in every frame it hands the transport the player's input and the view the transport's frame,
// and watches both. Host and guest run the same loop.
import { backendIfOnline } from '../../../../base/backend';
import { noteRoomForErrors } from '../../../../base/backend/client-errors';
import { MVFunnel } from '../../../../base/backend/funnel';
import type { DuelNet } from '../../../../base/net/transport';
import { urlSwitch } from '../../../../base/platform/address';
import { Lifetime } from '../../../../base/platform/lifetime';
import { holdTabLock } from '../../../../base/platform/tab-locks';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { MV } from '../../../../game/core/registry';
import { attempt } from '../../../../game/core/report';
import { blankInput } from '../../../../game/sim';
import { matchLog } from '../../host/log';
import type { OnlineView } from '../../host/online-view';
import { stopOnlineMatch } from '../../match/exit';
import { matchLoop } from '../../match/loop';
import { showWarmVeil } from '../../match/stand-ins';
import { showBackdropAhead } from '../../results/backdrop';
import { showMatchScreen } from '../../screens';
import { duel, resetMatchState, takeMatchToken } from '../../state';
import { resultsChat } from '../chat';
import { clearGuestRecord, writeGuestRecord } from '../guest-record';
import { social } from '../hooks';
import { openOverlay } from '../overlay';
import { online } from '../state';
import { openView } from '../views';
import { AwayWatch } from './away';
import { joinAudience, showFunMatchNote } from './company';
import { concludeRound, followEnd, leaveMatch } from './endings';
import { feedEvents } from './event-feed';
import { FrameLog } from './frame-log';
import { LinkHealth } from './link-health';
import type { MatchRun, NetLoopOptions } from './state';
import { ViewHealth } from './view-health';

export type { NetLoopOptions };

/** So long the host waits for its own view and for guests who are still in their intro. */
const HOLD_MS = 4000;

/** The transport that owns the match screen. */
let held: { net: DuelNet; view?: OnlineView | string; run?: MatchRun; life: Lifetime } | undefined;

/** As soon as a match has started: its view loads unseen behind the intro, and leaving the match closes it. */
export function attachView(net: DuelNet, { isRanked = false, onLeave = () => {} } = {}): void {
  const holding = hold(net);
  holding.life.add(onLeave);
  holding.view ??= openView(net, { isRanked });
}

export function runNetLoop(net: DuelNet, options: NetLoopOptions = {}): void {
  const holding = hold(net);
  // The host may start the next round while this device still shows the end of the last.
  if (holding.run) concludeRound(holding.run);
  const run = newRun(net, options, holding.life);
  const firstView = holding.view ?? openView(net, { isRanked: run.style === 'ranked' });
  Object.assign(holding, { run, view: undefined });
  takeScreen(run);
  joinAudience(run);
  feedEvents(run);
  startLoop(run, new ViewHealth(run, firstView));
}

function hold(net: DuelNet): NonNullable<typeof held> {
  if (held?.net === net) return held;
  stopOnlineMatch();
  const life = new Lifetime('net.loop');
  held = { net, life };
  // A closed page says goodbye, and keeps its record to come back by.
  life.listen(window, 'pagehide', () => net.close());
  life.add(() => {
    held = undefined;
    net.close();
    clearGuestRecord();
    noteRoomForErrors(null);
    social.setBattleActivity?.(null);
  });
  duel.netLoopStop = () => life.end();
  return held;
}

function newRun(net: DuelNet, options: NetLoopOptions, holding: Lifetime): MatchRun {
  const life = holding.child();
  const endAdmission = holding.add(() => options.specUnsub?.());
  const mode =
    (net.arenaKind?.startsWith('heist') && 'heist') || (net.santaIdx >= 0 && 'santa') || 'showdown';
  const run: MatchRun = {
    net,
    options,
    life,
    overlay: openOverlay(life),
    startedAt: performance.now(),
    style: options.onMatchEnd ? 'ranked' : mode,
    view: null,
    frame: null,
    events: [],
    outAt: null,
    ending: null,
    isViewDown: false,
    isAway: false,
    isQuiet: false,
    viewBackAt: -Infinity,
    hangUp() {
      net.close();
      endAdmission();
      attempt('presence.battle', () => social.setBattleActivity?.(null));
    },
  };
  life.add(() => {
    run.view?.end();
    showWarmVeil(false);
  });
  return run;
}

function takeScreen(run: MatchRun): void {
  const { net, options, style } = run;
  const { matchRoomId: roomId, seatUids } = options;
  const seated = net.players[net.mySlot];
  const fighter = style !== 'ranked' && duel.myFighter?.sp === seated?.sp ? duel.myFighter : seated;
  const matchKind = style === 'heist' || style === 'santa' ? style : undefined;
  const origin = (duel.isPartyMatch && 'party') || (duel.isFunMatch && 'friendly') || 'online';
  resetMatchState(fighter ?? chosenFighter(), { matchKind, mapId: net.matchSetup?.mapId });
  duel.mySlot = net.mySlot;
  online.rematch = options.rematch ?? null;
  online.chat = resultsChat();

  const uid = seatUids?.[net.mySlot] ?? backendIfOnline()?.uid;
  const { isFunMatch, isPartyMatch } = duel;
  if (net.role === 'guest' && roomId && uid && style !== 'ranked') {
    writeGuestRecord({ roomId, slot: net.mySlot, uid, isFunMatch, isPartyMatch, seats: seatUids ?? [] });
    // The game's other tabs share the record, and must not take the seat over.
    holdTabLock('mv-online-seat', run.life);
  }
  if (roomId) noteRoomForErrors({ role: net.role, roomId });
  if (isFunMatch && style !== 'ranked') showFunMatchNote(run);
  if (urlSwitch('debug') === '1') Object.assign(window, { mvDebugNet: run });
  showBackdropAhead(null);
  showMatchScreen();
  matchLog('net-start', { role: net.role, slot: net.mySlot, style });
  attempt('funnel.match', () => MVFunnel.matchStart(style === 'showdown' ? origin : style, seated?.sp));
  attempt('match.music', () => MV.MVMusic?.holdForResult());
}

function startLoop(run: MatchRun, viewHealth: ViewHealth): void {
  const isCurrent = takeMatchToken();
  const [log, link, away] = [new FrameLog(run), new LinkHealth(run), new AwayWatch(run)];
  const source = () =>
    run.life.ended || run.isAway ? null : { rs: run.net.getRenderState(), evs: run.events.splice(0) };
  const phases: ((now: number, seconds: number) => unknown)[] = [
    (now) => log.note(now),
    (now) => link.check(now),
    (now) => viewHealth.check(now),
    () => run.view?.quit && leaveMatch(run, 'view-quit-leave'),
    (now, seconds) => exchange(run, away, now, seconds),
    (_, seconds) => (run.view?.live && !run.isAway ? run.view.show(source, seconds) : run.events.splice(0)),
    (now) => followEnd(run, now),
  ];
  const loop = matchLoop.install().create({
    alive() {
      if (!isCurrent()) run.life.end();
      return !run.life.ended;
    },
    before(now, seconds) {
      for (const phase of phases) if (!run.life.ended) attempt('net.loop.tick', () => phase(now, seconds));
    },
    after() {},
  });
  loop.start();
}

function exchange(run: MatchRun, away: AwayWatch, now: number, seconds: number): void {
  const { net, view } = run;
  run.frame = net.getRenderState();
  const input = view?.input() ?? blankInput();
  away.check(input, now, view?.live ? seconds : 0);
  net.setLocalInput(run.isAway ? blankInput() : input);
  // A guest without a view falls silent, which makes the host give its fighter to a bot.
  const waits = net.role === 'host' ? holdsStart(run, net.guestsPending, now) : run.isViewDown;
  if (!waits && net.tick()) view?.consume();
}

function holdsStart({ view, startedAt }: MatchRun, guestsPending: number, now: number): boolean {
  return view !== null && now - startedAt < HOLD_MS && ((!view.live && !view.fault) || guestsPending > 0);
}
