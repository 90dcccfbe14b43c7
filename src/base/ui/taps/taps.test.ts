// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { elementOf, html, keyed, renderInto } from '../html';
import { installTaps } from '.';

interface Button {
  /**
   * Shown on the button and pushed to pressed by its click handler, so the expected lists in the
   * tests are lists of labels.
   */
  label: string;
  /** Where it stands: 100 px wide, from here on. */
  x?: number;
  className?: string;
  /**
   * Goes out as data-deal. The trade tests change it after each deal while label and key stay
   * equal, so it alone tells one deal from the next.
   */
  deal?: number;
  /** Reads out its own changes. */
  isLive?: boolean;
  /**
   * Buttons drawn under an equal key are one element with new content; another key brings a new
   * element. Several tests differ in nothing else.
   */
  key?: string;
  price?: number;
  /** Its price stands beside it. */
  spends?: boolean;
  takes?: boolean;
}

/**
 * Click handlers close over this one array, so beforeEach empties it by its length instead of
 * replacing it.
 */
const pressed: string[] = [];
/** A button that has not taken the player's money, or not done its deed, says so. */
const shaken = vi.fn();
/**
 * The only clock of these tests, in milliseconds. Drawing and awaiting leave it alone; it moves
 * where a test, tap or pressEnter adds to it.
 */
let now = 10_000;

// Installed once for the whole file, so what it remembers of earlier taps lives on from test to
// test.
installTaps();
vi.spyOn(performance, 'now').mockImplementation(() => now);
// The test DOM has no layout, so a box is made up from data-x: 100 wide and 50 high. An element
// without data-x, such as an aside, covers 0 to 100.
vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
  const left = Number(this.getAttribute('data-x') ?? 0);
  return new DOMRect(left, 0, 100, 50);
});

beforeEach(async () => {
  document.body.innerHTML = '<div id="screen"><div class="wrap"></div></div>';
  pressed.length = 0;
  shaken.mockClear();
  // The clock is never set back. Ten seconds on, the taps of the test before are too old to count
  // as haste.
  now += 10_000;
});

// Only x is passed on in effect: thingUnder takes no second argument, because everything stands in
// one row.
Object.assign(document, { elementFromPoint: thingUnder });
// Any animation that is started counts as a shake, which is how the tests count refused taps.
Object.assign(Element.prototype, { animate: shaken });

/** The screen as it is from now on, seen as soon as it is drawn. */
async function show(...buttons: Button[]): Promise<void> {
  const screen = document.querySelector<HTMLElement>('.wrap');
  if (!screen) return;
  renderInto(
    screen,
    buttons.map(({ label, x = 0, className = 'btn', deal, isLive, key = '', price, spends, takes }) =>
      keyed(
        key,
        html`<button class=${className} data-x=${x} data-deal=${deal} aria-live=${isLive ? 'polite' : 'off'} ?data-spends=${spends} ?data-takes=${takes} @click=${() => pressed.push(label)}>${label}${price && html`<span class="price">${price}</span>`}</button>`,
      ),
    ),
  );
  // Waits for real frames without moving the clock, so the time of the drawing is still the value
  // of now at the call.
  await nextFrame();
}

/**
 * The second callback runs a frame after the first, so work that others have put into the next
 * frame is done by then.
 */
function nextFrame(): Promise<unknown> {
  return new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
}

function event(type: string, x: number): MouseEvent {
  const made = new PointerEvent(type, {
    bubbles: true,
    cancelable: true,
    clientX: x,
    clientY: 20,
    detail: 1,
  });
  // A dispatched event counts as untrusted and carries the real time. Both are overridden, so that
  // it passes for a finger's event at the mocked time.
  return Object.defineProperties(made, { isTrusted: { value: true }, timeStamp: { value: now } });
}

/** A finger on whatever stands there, `ms` after what happened before. */
function tap(x: number, ms = 0): void {
  now += ms;
  // Looked up once, before the pointerdown: all three events go to the same element, even if a
  // handler removes it in between.
  const under = thingUnder(x);
  for (const type of ['pointerdown', 'pointerup', 'click']) under.dispatchEvent(event(type, x));
}

/** The browser makes a click without a pointer of it, unless the page has stopped the key. */
function pressEnter(ms: number, { repeat = false } = {}): void {
  now += ms;
  const focused = document.activeElement ?? document.body;
  const key = new KeyboardEvent('keydown', { key: 'Enter', repeat, bubbles: true, cancelable: true });
  // dispatchEvent returns false once a listener has called preventDefault, and then no click
  // follows.
  if (!focused.dispatchEvent(key)) return;
  // A detail of 0 is what marks a click that came from the keyboard; the events of a finger carry
  // 1.
  const click = new MouseEvent('click', { bubbles: true, cancelable: true, detail: 0 });
  focused.dispatchEvent(
    Object.defineProperties(click, { isTrusted: { value: true }, timeStamp: { value: now } }),
  );
}

function thingUnder(x: number): Element {
  // The last match in document order stands for the topmost, so an aside appended to the body
  // covers the buttons of the wrap, and a button inside it covers the aside. Both edges count as
  // inside.
  const under = [...document.querySelectorAll('button, aside')].findLast((thing) => {
    const { left, right } = thing.getBoundingClientRect();
    return left <= x && x <= right;
  });
  // Labels, canvases and plain layers are not looked for, so a tap on them lands on the body.
  return under ?? document.body;
}

it('turns a dial as fast as it is tapped', async () => {
  await show({ label: 'Moon', isLive: true });
  now += 1000;
  // Each tap presses the label drawn before it, so the list lags one behind: Moon, Star, Bat, with
  // the last Moon only shown. Without isLive, a label that changed 100 ms ago would be refused.
  for (const label of ['Star', 'Bat', 'Moon']) {
    tap(50, 100);
    await show({ label, isLive: true });
  }
  expect(pressed).toEqual(['Moon', 'Star', 'Bat']);
});

it('counts every tap on a button that says the same, numbers apart', async () => {
  await show({ label: 'Train 50' });
  now += 1000;
  // Train 50 and Train 60 differ only in their digits, so the tap 100 ms after the change still
  // counts.
  for (const price of [60, 70, 80]) {
    tap(50, 100);
    await show({ label: `Train ${price}` });
  }
  expect(pressed).toEqual(['Train 50', 'Train 60', 'Train 70']);
});

it.each<[what: string, next: Button]>([
  ['another button', { label: 'Skip 100', key: 'skip' }],
  ['the same button with another meaning', { label: 'Skip 100' }],
  ['a button that moved there', { label: 'Skip 100', x: 30, key: 'skip' }],
])('waits until the player has seen %s under the finger, and has read what it takes', async (_what, next) => {
  // The waits add up from the drawing, as the clock stands still in between. The plain button
  // refuses at 100, 350 and 700 ms and gives in at 950; the other refuses at 100 and gives in at
  // 250.
  const looks = [
    { className: 'btn', tooSoon: [100], rest: 150 },
    { className: 'btn plain', tooSoon: [100, 250, 350], rest: 250 },
  ];
  for (const { className, tooSoon, rest } of looks) {
    pressed.length = 0;
    await show({ label: 'Collect' });
    tap(50, 1000);
    await show({ ...next, className });
    for (const ms of tooSoon) tap(50, ms);
    expect(pressed).toEqual(['Collect']);
    tap(50, rest);
    expect(pressed).toEqual(['Collect', next.label]);
  }
});

it('takes every tap on a list that moves up, also where a slow phone draws it late', async () => {
  await show({ label: 'Claim', key: '0' });
  now += 1000;
  // One round lasts 300 ms, but the new row is drawn only 140 ms after the tap, so the next tap
  // finds it 160 ms old and must still count.
  for (const key of ['1', '2', '3', '4']) {
    tap(50, 160);
    now += 140;
    await show({ label: 'Claim', key });
  }
  expect(pressed).toHaveLength(4);
  // Each of these takes something, so it is a question of its own, and tells who asks too early.
  await show({ label: 'Accept', key: '5', takes: true });
  tap(50, 1000);
  await show({ label: 'Accept', key: '6', takes: true });
  // These fall 300 and 600 ms after the drawing and are both refused with a shake; the one at 900
  // ms is taken.
  for (const ms of [300, 300]) tap(50, ms);
  expect(pressed).toHaveLength(5);
  expect(shaken).toHaveBeenCalledTimes(2);
  tap(50, 300);
  expect(pressed).toHaveLength(6);
});

// At 300 ms the tap right after a deal is refused and the next, 600 ms after it, is taken: taps 1,
// 3, 5, 7 and 9 make five deals. At 130 ms the tenth tap comes 1170 ms after the deal and is still
// refused.
it.each([
  [300, 5],
  [660, 5],
  [130, 1],
])('makes every second deal for who taps every %i ms, and none for who hammers on', async (ms, deals) => {
  // Reads pressed.length at each call, so a refused tap redraws the same deal and a taken one the
  // next.
  const trade = () => show({ label: 'Trade', price: 100, deal: pressed.length });
  await trade();
  now += 1000;
  for (let taps = 0; taps < 10; taps++) {
    tap(50, ms);
    await trade();
  }
  expect(pressed).toHaveLength(deals);
});

it('does not hold up who taps elsewhere, unless another button stood there a moment ago', async () => {
  await show({ label: 'Shop' }, { label: 'Play', x: 200 });
  tap(50, 1000);
  await show({ label: 'Egg', x: 400, key: 'egg' }, { label: 'Buy', x: 200, key: 'buy' });
  // Nothing stood at 450 before, so Egg counts after 20 ms. At 250 Buy has replaced Play: refused
  // after 40 ms, taken after 240.
  tap(450, 20);
  tap(250, 20);
  tap(250, 200);
  expect(pressed).toEqual(['Shop', 'Egg', 'Buy']);
});

it('takes a tap on what a busy phone drew long ago', async () => {
  // Runs posted work at once, so nothing is put off to a later task of the browser.
  vi.stubGlobal('scheduler', { postTask: async (work: () => void) => work() });
  await show({ label: 'Shop' });
  now += 1000;
  const drawn = show({ label: 'Buy', key: 'buy' });
  // Asked for after show has drawn and asked for its own frame, so the 700 ms pass between drawing
  // and tap. The tap adds no wait of its own and counts only because that time does.
  requestAnimationFrame(() => {
    now += 700;
  });
  await drawn;
  tap(50);
  // Comes before the check, so that a failing one does not leave the stub to the next test.
  vi.unstubAllGlobals();
  expect(pressed).toEqual(['Buy']);
});

it('turns a switch by its label, also one that another switch has brought', async () => {
  await show();
  for (const x of [0, 200]) {
    // Counts only clicks marked as trusted, so a click that the test DOM might add by itself would
    // not show up twice.
    const turn = (event: Event) => event.isTrusted && pressed.push(`switch at ${x}`);
    const label = elementOf(
      html`<label data-x=${x}><input type="checkbox" data-x=${x} @click=${turn}></label>`,
    );
    document.body.append(label);
    await nextFrame();
    now += 220;
    // Sent straight to the label, since thingUnder does not look for labels. A browser then sends
    // a second click to the input, which the test does by hand.
    for (const type of ['pointerdown', 'pointerup', 'click']) label.dispatchEvent(event(type, x + 50));
    // As the browser does it.
    label.querySelector('input')?.dispatchEvent(event('click', x + 50));
  }
  expect(pressed).toEqual(['switch at 0', 'switch at 200']);
});

it('lets the player go back through several screens, but not by a double tap', async () => {
  await show({ label: 'Back', className: 'back', key: '1' });
  tap(50, 1000);
  await show({ label: 'Back', className: 'back', key: '2' });
  // Refused at 120 ms as the second half of a double tap; the next, 270 ms after the drawing, goes
  // back once more.
  tap(50, 120);
  expect(pressed).toHaveLength(1);
  tap(50, 150);
  expect(pressed).toHaveLength(2);
});

it('does not press what has changed under a finger that lies on it', async () => {
  await show({ label: 'Invite Bob' });
  now += 1000;
  const button = document.querySelector('button');
  button?.dispatchEvent(event('pointerdown', 50));
  // The key is unchanged, so the element under the finger is the same one with another name. The
  // release must not invite Cy by a press that was meant for Bob.
  await show({ label: 'Invite Cy' });
  for (const type of ['pointerup', 'click']) button?.dispatchEvent(event(type, 50));
  expect(pressed).toEqual([]);
});

it('does not press what lay under a notice that the first tap closed', async () => {
  await show({ label: 'Skip', price: 20 }, { label: 'Back', x: 150 });
  const notice = elementOf(html`<aside><button @click=${() => notice.remove()}>Later</button></aside>`);
  document.body.append(notice);
  await nextFrame();
  // The button in the aside has no data-x and so covers Skip. This tap removes the notice and
  // bares Skip, which then refuses at 350 ms, while Back, never covered, counts at once.
  tap(50, 1000);
  tap(50, 350);
  expect(pressed).toEqual([]);
  tap(155, 20);
  tap(50, 800);
  expect(pressed).toEqual(['Back', 'Skip']);
});

it('does not follow a card that comes by itself just before the finger', async () => {
  await show({ label: 'Play' });
  now += 1000;
  const card = elementOf(html`<aside @click=${() => pressed.push('card')}>New</aside>`);
  document.body.append(card);
  await nextFrame();
  // No tap brought the card, yet at 50 ms it can't have been noticed; at 350 ms it counts.
  tap(50, 50);
  expect(pressed).toEqual([]);
  tap(50, 300);
  expect(pressed).toEqual(['card']);
});

it('lets the player leaf on by swipes that begin on a button', async () => {
  const swipes = vi.fn();
  document.body.addEventListener('pointerdown', swipes);
  for (const key of ['1', '2', '3']) {
    await show({ label: 'Emberveil', key });
    now += 50;
    // The button is only 50 ms old, but its pointerdown must still bubble up to the body, where
    // the swipe is listened for.
    thingUnder(50).dispatchEvent(event('pointerdown', 50));
    document.body.dispatchEvent(event('pointerup', 150));
  }
  document.body.removeEventListener('pointerdown', swipes);
  expect(swipes).toHaveBeenCalledTimes(3);
});

it('takes a tap where the player tapped long ago as soon as the new button was seen', async () => {
  await show({ label: 'Ready' });
  tap(50, 1000);
  // The pause keeps the earlier tap on this spot from counting as haste, so 250 ms after the
  // drawing are enough.
  now += 5000;
  await show({ label: 'Go on', key: 'on' });
  tap(50, 250);
  expect(pressed).toEqual(['Ready', 'Go on']);
});

it('does not hold up who has scrolled something else under the finger', async () => {
  await show({ label: 'First' });
  tap(50, 1000);
  await show({ label: 'Second', key: 'second' });
  // A browser sends pointercancel when it takes over a touch for scrolling. Here the tap 220 ms
  // after the drawing counts.
  document.body.dispatchEvent(event('pointercancel', 50));
  tap(50, 220);
  expect(pressed).toEqual(['First', 'Second']);
});

it('takes every tap on the ground of a scene, however fast', async () => {
  const scene = elementOf(html`<aside class="mv-layer" @click=${() => pressed.push('on')}></aside>`);
  document.body.append(scene);
  await nextFrame();
  // The first comes 90 ms after the scene itself and counts too, as do repeats at that pace.
  for (let taps = 0; taps < 5; taps++) tap(50, 90);
  expect(pressed).toHaveLength(5);
});

it.each([
  ['one thumb', [350]],
  ['two thumbs', [350, 250]],
])('takes no answer from %s hammering on', async (_who, places) => {
  await show({ label: 'Sell' });
  tap(50, 1000);
  const dialog = [{ label: 'Keep it' }, { label: 'Sell for 50', x: 300, key: 'sure', className: 'danger' }];
  await show(...dialog);
  // One thumb goes on for 1200 ms, two for 2400, far longer than the button needs to be seen.
  // Place 250 hits no button, yet those taps don't make the others count. Only the pause of 400 ms
  // does.
  for (let haste = 0; haste < 20; haste++) for (const x of places) tap(x, 60);
  expect(pressed).toEqual(['Sell']);
  tap(350, 400);
  expect(pressed).toEqual(['Sell', 'Sell for 50']);
});

it.each([
  [100, { price: 100 }],
  [350, { price: 100 }],
  [750, { price: 100 }],
  [350, { spends: true }],
])('buys nothing for a finger that hammers on every %i ms (%o)', async (ms, cost) => {
  await show({ label: 'Collect egg' });
  tap(50, 1000);
  await show({ label: 'Skip', key: 'skip', ...cost });
  // All twenty are refused, each with a shake, even at 750 ms apart. After a rest of 900 ms one
  // counts, and so does the next after 100, because the button has not changed.
  for (let haste = 0; haste < 20; haste++) tap(50, ms);
  expect(pressed).toEqual(['Collect egg']);
  expect(shaken).toHaveBeenCalledTimes(20);
  for (const rest of [900, 100]) tap(50, rest);
  expect(pressed).toEqual(['Collect egg', 'Skip', 'Skip']);
});

it('buys nothing for a key that is hammered, either', async () => {
  const trade = (deal: number) => show({ label: 'Trade', price: 100, deal });
  await trade(1);
  // Focused once only: the next deal is drawn under the same key, so the button stays and keeps
  // the focus.
  document.querySelector('button')?.focus();
  pressEnter(1000);
  await trade(2);
  for (let haste = 0; haste < 20; haste++) pressEnter(130);
  expect(pressed).toEqual(['Trade']);
  pressEnter(900);
  expect(pressed).toEqual(['Trade', 'Trade']);
});

it('presses a key once however long it is held, and not at once what the focus then goes to', async () => {
  await show({ label: 'Open' });
  document.querySelector('button')?.focus();
  // Only the first press is a new one; the two repeats of the held key press nothing, though they
  // come 500 ms apart.
  for (const repeat of [false, true, true]) pressEnter(500, { repeat });
  expect(pressed).toEqual(['Open']);
  pressEnter(100);
  await show({ label: 'Leave', key: 'leave', className: 'danger' });
  document.querySelector('button')?.focus();
  // Fall 100, 350 and 700 ms after Leave was drawn and are refused; the one at 950 ms counts.
  for (const ms of [100, 250, 350]) pressEnter(ms);
  expect(pressed).toEqual(['Open', 'Open']);
  pressEnter(250);
  expect(pressed).toEqual(['Open', 'Open', 'Leave']);
});

it('lets a quick key walk from one control to another that stood there', async () => {
  await show({ label: 'Torch' }, { label: 'Brazier', x: 150 });
  const buttons = document.querySelectorAll('button');
  now += 1000;
  // The presses come 30 ms apart, but both buttons have stood for a second, so a change of focus
  // alone costs no wait.
  for (const button of buttons) {
    button.focus();
    pressEnter(30);
  }
  expect(pressed).toEqual(['Torch', 'Brazier']);
});

it.each([
  ['a map', html`<canvas></canvas>`],
  ['beside a dialog', html`<div class="mv-layer"></div>`],
])('does not press what has just come where the player taps %s', async (_where, ground) => {
  await show();
  const scene = elementOf(ground);
  document.body.append(scene);
  await nextFrame();
  now += 1000;
  await show({ label: 'Join' });
  // The ground stood there for a second and goes as Join comes, so the player may still mean the
  // ground: refused at 20 ms, taken at 220.
  scene.remove();
  tap(50, 20);
  expect(pressed).toEqual([]);
  tap(50, 200);
  expect(pressed).toEqual(['Join']);
});
