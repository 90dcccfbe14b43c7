// A friend's match on screen: the match page with a camera that follows, and the app's own card, chips and cheer over it.
import { serverNow } from '../../../../base/backend';
import type { DuelGuest } from '../../../../base/net/transport';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { haptic } from '../../../../base/ui/feel';
import { closeLayers } from '../../../../base/ui/overlays';
import { funFlags } from '../../../../game/core/flags';
import { MV } from '../../../../game/core/registry';
import { attempt } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { CHEER_MS } from '../../../../game/meta/social/watch';
import type { DuelEvent } from '../../../../game/sim';
import { hasCap } from '../../../../game/wire/peer/capabilities';
import type { NetFrame } from '../../../../game/wire/remote-view';
import { matchLog } from '../../host/log';
import type { OnlineView } from '../../host/online-view';
import { exitMatch, teardownMatchView } from '../../match/exit';
import { matchLoop } from '../../match/loop';
import { showMatchScreen } from '../../screens';
import { duel, takeMatchToken } from '../../state';
import { LONG_TOAST_MS, toast } from '../../util';
import { social } from '../hooks';
import { type Overlay, openOverlay } from '../overlay';
import { cancelActivity } from '../state';
import { openView } from '../views';
import { Follow, type WatchedFriend } from './follow';
import { openEndCard, type WatchFacts, watchHTML } from './watch-hud';

/** A series may go on, after the delay that its spectators have. */
const END_CARD_AFTER_MS = { over: 1400, series: 25_000, hostGone: 900 };
/** A host that sends nothing for so long has gone without a word. */
const SILENCE_MS = 20_000;
/**
 * The overlay is rebuilt at most ten times a second, while the match view is shown on each tick of
 * the loop.
 */
const REDRAW_MS = 100;
/**
 * Bounds what piles up between two reads by `source`. Once 512 events wait, newer ones are dropped
 * and the older ones kept.
 */
const MOST_WAITING_EVENTS = 512;

/**
 * Keyed by connection, so that the next match of a series finds the viewer of the one before. The
 * weak key lets the entry go together with its connection.
 */
const viewers = new WeakMap<DuelGuest, Viewer>();

/** `connection` ends when the viewer is left. The next match of a series takes the place of the one before. */
export function openSpectatorView(net: DuelGuest, friend: WatchedFriend, connection: Lifetime): void {
  const former = viewers.get(net);
  // A viewer's life is a child of the connection's, so this takes down its view, loop and end card
  // but leaves the connection open for the match that starts now.
  former?.life.end();
  // Only the first match on a connection has to clear what was on screen. A later one finds the
  // match screen already up.
  if (!former) {
    cancelActivity();
    teardownMatchView();
    closeLayers();
    showMatchScreen();
    // Ending this lifetime runs the clean-up that `askForPlace` put on it: the leave message, the
    // closing of the connection and the removal of the ticket.
    duel.netLoopStop = () => connection.end();
    attempt('match.music', () => MV.MVMusic?.holdForResult());
  }
  // Made before the view, which needs a seat to start on. If the friend has no valid seat,
  // `openView` falls back to seat 0.
  const follow = new Follow(net, friend);
  const view = openView(net, { isRanked: net.series, follow: follow.slot });
  // A string is the reason for having no view. No viewer is then made or stored.
  if (typeof view === 'string') failWatching(view);
  else viewers.set(net, new Viewer(net, friend, follow, view, connection.child()));
}

function failWatching(reason: string): void {
  matchLog('spec-3d-failed', { reason });
  exitMatch();
  toast(t('duel.r3d.cant'), LONG_TOAST_MS);
}

class Viewer {
  private readonly overlay: Overlay;
  private readonly events: DuelEvent[] = [];
  private readonly openedAt = performance.now();
  private readonly isFriendly = funFlags.on('watchFriends');
  /**
   * The frame as read at the start of the latest tick, null until the first one has come. The
   * overlay and the end card both use it.
   */
  private frame: NetFrame | null = null;
  /**
   * Minus infinity makes the first tick draw, and likewise lets the first cheer through without a
   * wait.
   */
  private drawnAt = -Infinity;
  private cheeredAt = -Infinity;
  /**
   * Infinity means that no end is planned yet.
   */
  private endCardAt = Number.POSITIVE_INFINITY;
  private hasEnded = false;

  constructor(
    private readonly net: DuelGuest,
    private readonly friend: WatchedFriend,
    private readonly follow: Follow,
    private readonly view: OnlineView,
    readonly life: Lifetime,
  ) {
    this.overlay = openOverlay(life);
    takeMatchToken();
    matchLog('spec-3d', { follow: follow.slot });
    view.present();
    life.add(() => view.end());
    // What `onEvent` returns goes to the lifetime, so the listener is given up with this viewer
    // and a series does not gather one for each match.
    life.add(net.onEvent((event) => this.events.length < MOST_WAITING_EVENTS && this.events.push(event)));
    life.add(
      net.onStatusLate(
        (status) => ['peer-left', 'failed'].includes(status) && this.endIn(END_CARD_AFTER_MS.hostGone),
      ),
    );
    // Slot -1 says that a spectator has no seat of its own.
    attempt('talk.setup', () =>
      social.onLiveMatch?.({ net, mySlot: -1, seatUids: net.seats, overlay: this.overlay.el, life }),
    );
    const before = (now: number, seconds: number) =>
      attempt('spec.loop.tick', () => this.onFrame(now, seconds));
    matchLoop
      .install()
      .create({ alive: () => !life.ended, before, after() {} })
      .start();
  }

  private onFrame(now: number, seconds: number): void {
    const { net, view } = this;
    this.frame = this.followedFrame();
    // A fault during the match leaves it with a message. After the match is over, a fault only
    // ends the view, so that the end card can still come.
    if (view.quit) exitMatch();
    else if (view.fault && !this.frame?.over) failWatching(view.fault.kind);
    // Leaving just above may already have ended this life, and an ended view must not be shown
    // again.
    if (this.life.ended) return;
    if (view.finished || view.fault || (this.hasEnded && !view.live)) view.end();
    // With no live view nobody calls `source`, so the events are thrown away here instead of
    // filling the queue.
    if (view.live) view.show(this.source, seconds);
    else this.events.length = 0;
    // Runs again on each tick after the end, which is harmless because `endIn` keeps the earliest
    // time. In a series, a next match that starts within the 25 seconds ends this viewer before
    // its card is due.
    if (this.frame?.over) this.endIn(net.series ? END_CARD_AFTER_MS.series : END_CARD_AFTER_MS.over);
    else if (net.snapAgeMs > SILENCE_MS) this.endIn(0);
    if (now >= this.endCardAt && !this.hasEnded) this.showEnd();
    if (now - this.drawnAt >= REDRAW_MS) this.draw(now);
  }

  /**
   * Hands each event over once: `splice(0)` returns all that wait and leaves the same array empty.
   */
  private readonly source = () => ({ rs: this.followedFrame(), evs: this.events.splice(0) });

  private followedFrame(): NetFrame | null {
    const frame = this.net.getRenderState();
    // The seat is written into the frame itself, for the view to read. Under the flag it may be
    // `EVERYONE`, and `target` can let go of a fighter who is out; without the flag it stays the
    // slot chosen at the start.
    if (frame)
      frame.mySlot = this.isFriendly ? this.follow.target(frame, performance.now()) : this.follow.slot;
    return frame;
  }

  private endIn(ms: number): void {
    // The earliest end wins. If the match is over at 10,000 ms, the card is due at 11,400; the
    // next tick proposes 11,416 and changes nothing. A host that leaves at 10,100 brings it
    // forward to 11,000.
    this.endCardAt = Math.min(this.endCardAt, performance.now() + ms);
  }

  private showEnd(): void {
    const { friend, frame, follow, isFriendly } = this;
    const mayInvite = isFriendly && social.isFriend?.(friend.uid) && !social.isBlocked?.(friend.uid);
    // The match is left first, so the invitation does not start underneath it.
    const invite = () => {
      exitMatch();
      social.invite?.(friend.uid);
    };
    // From here on the overlay stays empty and the card cannot open a second time.
    this.hasEnded = true;
    const facts = { friend, frame: isFriendly ? frame : null, friendSlot: follow.friendSlot };
    // Closing is tied to this life, so a late next match of the series also removes the card.
    this.life.add(openEndCard(facts, exitMatch, mayInvite ? invite : undefined).close);
  }

  private cheer(): void {
    // The wait is checked before sending, and only a cheer that was really sent starts a new wait.
    if (performance.now() - this.cheeredAt < CHEER_MS || !this.net.sendCheer()) return;
    this.cheeredAt = performance.now();
    haptic('light');
    if (this.follow.friendSlot >= 0) social.showCheer?.(this.follow.friendSlot);
  }

  private draw(now: number): void {
    const { net, frame, friend, follow, isFriendly } = this;
    // Used while the connection gives no match time. The friend's start is on the server's clock,
    // so it is compared with `serverNow`; without a start, the count runs from the opening of this
    // viewer.
    const sinceStartMs = friend.matchStartedAt ? serverNow() - friend.matchStartedAt : now - this.openedAt;
    const facts: WatchFacts | null = frame && {
      frame,
      friend,
      isFriendly,
      friendSlot: follow.friendSlot,
      followed: follow.slot,
      humans: net.players.flatMap(({ isBot }, seat) => (isBot ? [] : [seat])),
      seconds: net.matchTime || sinceStartMs / 1000,
      delaySeconds: net.specDelay,
      canCheer: hasCap(net.hostCaps, 'cheers'),
      cheerWait: Math.max(0, 1 - (now - this.cheeredAt) / CHEER_MS),
      follow: (seat) => follow.pick(seat),
      cheer: () => this.cheer(),
      leave: exitMatch,
    };
    this.drawnAt = now;
    // Without a frame, or after the end, a falsy value goes to the overlay in place of markup.
    this.overlay.show('watch', facts && !this.hasEnded && watchHTML(facts));
  }
}
