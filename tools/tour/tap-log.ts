// Notes every tap on the page: on what it fell, what that said, and whether the menus let it count.

export interface NotedTap {
  /** What the player owned as it came. */
  owned: Record<string, number>;
  at: number;
  name: string;
  counts: boolean;
  /** On the very thing that the first tap fell on. */
  isSameThing: boolean;
  isWayBack: boolean;
  /** A dial or a story: its words change, and it stays the same button. */
  readsOutChanges: boolean;
  takesSomething: boolean;
}

declare global {
  var tapLog: {
    /** Long after whatever came before. From here on the page's clock stands still. */
    begin(): void;
    /** Moves it to so long after the beginning. */
    moveTo(ms: number): void;
    /** Lets it run on. */
    end(): void;
    taps: NotedTap[];
  };
}

/** Runs before the page's own scripts, so it can use nothing from outside itself. */
export function logTaps(): void {
  const CONTROLS = 'a[href], button, input, label, select, summary, textarea, [role="button"], [role="tab"]';
  const LOOK_MS = 5000;
  const realNow = performance.now.bind(performance);
  const clock = { aheadBy: 0, beganAt: 0, standsAt: Number.NaN };
  const now = () => (Number.isNaN(clock.standsAt) ? realNow() + clock.aheadBy : clock.standsAt);
  performance.now = now;
  Object.defineProperty(Event.prototype, 'timeStamp', { get: now });
  let first: Element | undefined;
  globalThis.tapLog = {
    taps: [],
    begin() {
      first = undefined;
      globalThis.tapLog.taps = [];
      clock.beganAt = clock.standsAt = now() + LOOK_MS;
    },
    moveTo(ms) {
      clock.standsAt = clock.beganAt + ms;
    },
    end() {
      clock.aheadBy = clock.standsAt - realNow();
      clock.standsAt = Number.NaN;
    },
  };
  window.addEventListener(
    'click',
    ({ target, timeStamp: at }) => {
      if (!(target instanceof Element)) return;
      const thing = target.closest(CONTROLS) ?? target;
      first ??= thing;
      const name =
        thing === target && !target.matches(CONTROLS) ? '' : (thing.ariaLabel ?? thing.textContent);
      const [isSameThing, isWayBack] = [thing === first, thing.matches('.back')];
      const [owned, readsOutChanges] = [tour.belongings(), thing.ariaLive === 'polite'];
      const takesSomething = tour.stakeOf(thing) !== undefined;
      tapLog.taps.push({
        at,
        name: name.replace(/\s+/g, ' ').trim(),
        counts: false,
        isSameThing,
        isWayBack,
        readsOutChanges,
        takesSomething,
        owned,
      });
    },
    true,
  );
  // The menus stop a tap that does not count between the two.
  document.addEventListener(
    'click',
    () => {
      const tap = tapLog.taps.at(-1);
      if (tap) tap.counts = true;
    },
    true,
  );
}
