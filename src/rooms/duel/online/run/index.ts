// Plays one online match: in every frame it hands the transport the player's input and the view the transport's frame,
// and watches both. Host and guest run the same loop.

import { serverNow } from '../../../../base/backend';
import { noteRoomForErrors } from '../../../../base/backend/client-errors';
import { MVFunnel } from '../../../../base/backend/funnel';
import type { DuelNet } from '../../../../base/net/transport';
import { urlSwitch } from '../../../../base/platform/address';
import { mvNow } from '../../../../base/platform/clock';
import { Lifetime } from '../../../../base/platform/lifetime';
import { holdTabLock } from '../../../../base/platform/tab-locks';
import { updateSave } from '../../../../base/save';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { withFields } from '../../../../game/core/records';
import { MV } from '../../../../game/core/registry';
import { attempt } from '../../../../game/core/report';
import { closeUnnamed } from '../../../../game/meta/matches/accounts';
import { blankInput } from '../../../../game/sim';
import { matchLog } from '../../host/log';
import type { OnlineView } from '../../host/online-view';
import { stopOnlineMatch } from '../../match/exit';
import { matchLoop } from '../../match/loop';
import { party } from '../../match/party-hooks';
import { payOwed } from '../../match/rewards';
import { hideWarmVeil } from '../../match/stand-ins';
import { showBackdropAhead } from '../../results/backdrop';
import { showMatchScreen } from '../../screens';
import { beginMatch, duel, takeMatchToken } from '../../state';
import type { OwnFighter, PlayedMatch } from '../../types';
import { resultsChat } from '../chat';
import { endKindOf, onlineEventOf } from '../drop-results';
import { clearGuestRecord, matchIdOf } from '../guest-record';
import { social } from '../hooks';
import { openOverlay } from '../overlay';
import { openView } from '../views';
import { AwayWatch } from './away';
import { joinAudience, showFunMatchNote } from './company';
import { concludeRound, followEnd, leaveMatch } from './endings';
import { feedEvents } from './event-feed';
import { FrameLog } from './frame-log';
import { guestRecordOf, keepGuestRecord } from './guest-notes';
import { LinkHealth } from './link-health';
import type { MatchRun, NetLoopOptions } from './state';
import { hostForOthers, playOnUnseen, playWhileHidden } from './unseen';
import { ViewHealth } from './view-health';

export type { NetLoopOptions };

/** So long the host waits for its own view and for guests who are still in their intro. */
const HOLD_MS = 4000;

/** The transport that owns the match screen. It can outlive what is shown of it, all of which is on `screen`. */
interface Holding {
  /**
   * Identity decides here: `hold` keeps this holding for the same transport object and ends the
   * other match for a different one.
   */
  net: DuelNet;
  life: Lifetime;
  /**
   * A child of `life`. `letGo` can end it alone, and the transport then plays on with nothing
   * shown.
   */
  screen: Lifetime;
  /**
   * Set by `attachView` and taken over by the next `runNetLoop`. A string is the reason why no
   * view could be opened.
   */
  view?: OnlineView | string;
  run?: MatchRun;
}

interface ViewWish {
  /** The player's own. */
  fighter?: OwnFighter;
  isRanked?: boolean;
  onLeave?(): void;
}

/**
 * One match at most holds the screen. The end of its `screen` empties this again, even if the
 * connection lives on.
 */
let held: Holding | undefined;

/** As soon as a match has started: its view loads unseen behind the intro, and leaving the match closes it. */
export function attachView(net: DuelNet, { fighter, isRanked = false, onLeave }: ViewWish = {}): void {
  // `onLeave` hangs on the connection, so it waits until a host who plays on unseen is done too. A
  // second call keeps the view that is already loading.
  const holding = hold(net);
  if (onLeave) holding.life.add(onLeave);
  holding.view ??= openView(net, { fighter, isRanked });
}

/**
 * Starts a round. Later rounds on the same transport reuse the holding but get a fresh `MatchRun`,
 * and open their own view unless `attachView` has prepared one.
 */
export function runNetLoop(net: DuelNet, options: NetLoopOptions = {}): void {
  const holding = hold(net);
  // The host may start the next round while this device still shows the end of the last.
  if (holding.run) concludeRound(holding.run);
  const run = newRun(holding, options);
  const { fighter } = run.match.terms;
  const firstView = holding.view ?? openView(net, { fighter, isRanked: run.style === 'ranked' });
  holding.run = run;
  // The run owns the view from here on. Left in place, the next round would be given this used
  // one.
  holding.view = undefined;
  // The game's other tabs share the record, and must not take the seat over.
  if (guestRecordOf(run)) holdTabLock('mv-online-seat', holding.screen);
  takeScreen(run);
  joinAudience(run);
  feedEvents(run);
  startLoop(run, new ViewHealth(run, firstView));
}

function hold(net: DuelNet): Holding {
  if (held?.net === net) return held;
  // Has to come before `held` is set: the old holding's screen empties `held` as it ends, and
  // would wipe out the new one.
  stopOnlineMatch();
  const life = new Lifetime('net.loop');
  const holding: Holding = { net, life, screen: life.child() };
  held = holding;
  // A closed page says goodbye, and keeps its record to come back by.
  life.listen(window, 'pagehide', () => net.close());
  life.add(() => net.close());
  // Bound to the screen, not the connection: once the player has left, the record and the shown
  // activity must go, even while the host's device still plays for others.
  holding.screen.add(() => {
    held = undefined;
    clearGuestRecord();
    noteRoomForErrors(null);
    social.setBattleActivity?.(null);
  });
  duel.netLoopStop = () => letGo(holding);
  return holding;
}

/**
 * Ending the screen ends the run, its loop and its hidden-page clock, whose cleanup gives the
 * fighter back to the player. `playOnUnseen` must therefore follow, or that cleanup would undo its
 * bot.
 */
function letGo({ screen, life, run }: Holding): void {
  const host = run && hostForOthers(run);
  screen.end();
  if (host) playOnUnseen(host, run, life);
  else life.end();
}

function newRun({ net, life: connection, screen }: Holding, options: NetLoopOptions): MatchRun {
  const life = screen.child();
  // Hangs on the connection, so latecomers can still be admitted while the host plays on unseen.
  // `hangUp` ends it sooner. `specUnsub` is read only when called, so it may be filled in later.
  const endAdmission = connection.add(() => options.specUnsub?.());
  const style = options.onMatchEnd ? 'ranked' : endKindOf(net);
  // A player who comes back hands in the old start, since room and start together make the match
  // id. Otherwise the server's clock is cut to whole milliseconds: 5000.7 becomes 5000.
  const beganAt = options.beganAt ?? Math.floor(serverNow());
  const run: MatchRun = {
    net,
    options,
    match: beginOnlineMatch(net, options, beganAt),
    life,
    overlay: openOverlay(life),
    startedAt: performance.now(),
    beganAt,
    style,
    view: null,
    frame: null,
    events: [],
    outAt: null,
    ending: null,
    isViewDown: false,
    isAway: false,
    isQuiet: false,
    viewBackAt: -Infinity,
    wayBack: null,
    // The end of the connection and a closing page call `net.close` as well, so it must bear being
    // called more than once.
    hangUp() {
      net.close();
      endAdmission();
      attempt('presence.battle', () => social.setBattleActivity?.(null));
    },
  };
  // Said on both ways out, because a page that closes does not end `screen` by itself.
  const farewell = options.rematch && party.rematchFarewell?.(options.rematch);
  if (farewell) {
    screen.listen(window, 'pagehide', farewell);
    screen.add(farewell);
  }
  // Reads `run.view` only at the end, since `ViewHealth` may have replaced the first view by then.
  // The veil may still be up if the run ends while the view is down.
  life.add(() => {
    run.view?.end();
    hideWarmVeil();
  });
  return run;
}

/**
 * Without terms, as in a round of a series, the fighter in the seat is used, or the chosen one if
 * the transport knows none. Without a room the match gets no id.
 */
function beginOnlineMatch(net: DuelNet, options: NetLoopOptions, beganAt: number): PlayedMatch {
  const { terms: given, rematch = null, matchRoomId: roomId } = options;
  const seated = net.players[net.mySlot] ?? chosenFighter();
  const terms = given ?? { origin: 'ranked', fighter: seated, forTrophies: true };
  // The creature may have been sold or evolved while its page was closed.
  const fighter = terms.fighter.sp === seated.sp ? terms.fighter : seated;
  payOwed();
  if (roomId) updateSave((save) => closeUnnamed(save, roomId, mvNow()));
  const id = roomId ? matchIdOf({ roomId, beganAt }) : undefined;
  const place = { id, mySlot: net.mySlot, matchKind: onlineEventOf(net), mapId: net.matchSetup?.mapId };
  const match = beginMatch({ ...terms, fighter }, place);
  match.rematch = rematch;
  match.chat = resultsChat(rematch);
  return match;
}

function takeScreen(run: MatchRun): void {
  const { net, options, style, match } = run;
  const { origin, forTrophies, fighter } = match.terms;
  if (options.matchRoomId) noteRoomForErrors({ role: net.role, roomId: options.matchRoomId });
  if (!forTrophies) showFunMatchNote(run);
  if (urlSwitch('debug') === '1') withFields(window, { mvDebugNet: run });
  showBackdropAhead(null);
  showMatchScreen();
  matchLog('net-start', { role: net.role, slot: net.mySlot, style });
  // Only a showdown is counted by its origin: a quick one as `online`, a party's as `party`. A
  // heist counts as `heist` wherever it came from.
  const counted = origin === 'quick' ? 'online' : origin;
  attempt('funnel.match', () => MVFunnel.matchStart(style === 'showdown' ? counted : style, fighter.sp));
  attempt('match.music', () => MV.MVMusic?.holdForResult());
}

function startLoop(run: MatchRun, viewHealth: ViewHealth): void {
  // Turns false once another match takes the token. `alive` then ends this run, and its view with
  // it.
  const isCurrent = takeMatchToken();
  const [log, link, away] = [new FrameLog(run), new LinkHealth(run), new AwayWatch(run)];
  const noteStanding = keepGuestRecord(run);
  // `splice(0)` empties the list as it hands it over, so the view gets each event once.
  const source = () =>
    run.life.ended || run.isAway ? null : { rs: run.net.getRenderState(), evs: run.events.splice(0) };
  // The order matters. The checks before `exchange` see the last frame's state; it renews
  // `run.frame` for the standing and the end that follow. Without a live view, or while the player
  // is away, events are dropped, so they don't pile up for later.
  const phases: ((now: number, seconds: number) => unknown)[] = [
    (now) => log.note(now),
    (now) => link.check(now),
    (now) => viewHealth.check(now),
    () => run.view?.quit && leaveMatch(run, 'view-quit-leave'),
    (now, seconds) => exchange(run, away, now, seconds),
    (_, seconds) => (run.view?.live && !run.isAway ? run.view.show(source, seconds) : run.events.splice(0)),
    noteStanding,
    (now) => followEnd(run, now),
  ];
  if (run.net.role === 'host') playWhileHidden(run);
  const loop = matchLoop.install().create({
    alive() {
      if (!isCurrent()) run.life.end();
      return !run.life.ended;
    },
    before(now, seconds) {
      // Asked before each phase, since one of them may end the run, as leaving does. Each has its
      // own `attempt`, so that a failure in one does not cost the others their turn.
      for (const phase of phases) if (!run.life.ended) attempt('net.loop.tick', () => phase(now, seconds));
    },
    after() {},
  });
  loop.start();
}

/**
 * `run.frame` is read before the tick, while the view fetches its own state after it. `isAway` is
 * read after `away.check`, so a change made there counts at once. Input is consumed only after a
 * successful tick; until then the view keeps it.
 */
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

/**
 * With the view live after 1500 ms and one guest pending, the host waits until that guest is ready
 * or 4000 ms have passed. A faulty view is not waited for, though guests still are; with no view
 * at all the match starts at once.
 */
function holdsStart({ view, startedAt }: MatchRun, guestsPending: number, now: number): boolean {
  return view !== null && now - startedAt < HOLD_MS && ((!view.live && !view.fault) || guestsPending > 0);
}
