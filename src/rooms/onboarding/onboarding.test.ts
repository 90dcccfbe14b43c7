// @vitest-environment happy-dom
// The guide over stand-ins for the other rooms, by a player who taps what is pointed at.
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Lifetime } from '../../base/platform/lifetime';
import { load, newGame, S, updateSave } from '../../base/save';
import { goBack } from '../../base/ui/back/go-back';
import { drawBottomNav } from '../../base/ui/frame/bottom-nav';
import { type Content, html } from '../../base/ui/html';
import { coverMenus, go } from '../../base/ui/navigation';
import { connectDrawing } from '../../base/ui/navigation/navigate';
import { addRoom } from '../../base/ui/navigation/rooms';
import { closeLayers, openLayer, topLayer } from '../../base/ui/overlays';
import { byId, findAll, pageElement } from '../../base/ui/page';
import { offered } from '../../base/ui/slots';
import { lend, mountAppPage, tap, textOf } from '../../base/ui/testing/app-page';
import { funFlags } from '../../game/core/flags';
import { report } from '../../game/core/report';
import { noteDue } from '../../game/meta/matches/accounts';
import { beginGuidance } from '../../game/meta/onboarding/record';
import { finishFirstTaming, finishFirstTraining } from '../../game/meta/onboarding/stages';
import { decorate } from './battle/first-wins';
import { liveCoach } from './battle/live-coach';
import { createPlanner } from './battle/planner';
import { lead } from './guide';
import { createMarks } from './guide/marks';
import { showIntro } from './news/intros';
import { queueNotices } from './news/notices';

// Vitest hoists this mock above the imports, so the celebrations get a confetti() that draws
// nothing and hands back an empty function.
vi.mock('../../base/ui/feel/confetti', () => ({ confetti: () => () => {} }));

/**
 * Runs the fake clock forward and lets promises settle between timers, so it works only once
 * vi.useFakeTimers() below has been called.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const speciesOwned = () => S.creatures.map(({ sp }) => sp);
const screen = (render: () => Content) => ({ load: () => ({ render }) });

let page: Lifetime;
/**
 * The battle that is on, or undefined when there is none. The lent DuelApp writes it through
 * enterMatch, and the tests read it.
 */
let match: { kind: 'showdown' | 'tutorial'; onDone?(): void } | undefined;

/**
 * Keeps three things in step: the match variable, the visibility of the game element and the cover
 * over the menus. Undefined ends the battle in all three.
 */
function enterMatch(entered: typeof match): void {
  match = entered;
  pageElement('game').hidden = !entered;
  coverMenus(entered !== undefined);
}

/**
 * Flags that are not named keep their real answer through isOn, taken before the spy replaces the
 * method. afterEach puts the real method back.
 */
function switchOff(...names: string[]): void {
  const isOn = funFlags.on;
  vi.spyOn(funFlags, 'on').mockImplementation((name) => !names.includes(name) && isOn(name));
}

/** What a closed tab leaves is the stored save. */
async function startPage(): Promise<void> {
  // The old guide ends first, so that it cannot answer to the layers closing under it.
  page?.end();
  // The snapshot is taken before closeLayers(), because closing a layer may run its onClose and
  // change the save. Laying the snapshot back over the save undoes such changes, as a closed tab
  // would never have made them.
  const stored = JSON.stringify(S);
  closeLayers();
  updateSave((save) => Object.assign(save, JSON.parse(stored)));
  enterMatch(undefined);
  // Lets timers that were still waiting run out before load() starts the page anew.
  await pass(2000);
  load();
  go('home');
  page = new Lifetime();
  // The guide is not awaited. The two waits below give its dynamic imports and timers time to
  // bring up the first thing it shows.
  void lead(page);
  await vi.dynamicImportSettled();
  await pass(2000);
}

/**
 * Ends the battle with the given result. The tutorial only calls its onDone and is not counted as
 * a match. A showdown is first counted in the save, then decorate() may put a next action on the
 * context, and that is taken in place of a plain close.
 */
function finishMatch(won: boolean): void {
  const { kind, onDone } = match ?? {};
  if (kind === 'tutorial') {
    onDone?.();
    return;
  }
  updateSave((save) =>
    Object.assign(save, { matchesPlayed: save.matchesPlayed + 1, wins: save.wins + Number(won) }),
  );
  const context: Parameters<typeof decorate>[2] = { onClose: () => enterMatch(undefined) };
  decorate(won, {}, context);
  (context.nextAction?.action ?? context.onClose)?.();
}

/**
 * The order matters: the main button of the top layer comes first, then the first element the
 * guide points at, and only when neither is there is a running battle finished. A battle with
 * something still to tap therefore goes on for another step.
 */
function doWhatIsAsked(won: boolean): void {
  const wanted = topLayer()?.el.querySelector<HTMLElement>('.primary') ?? findAll('[data-coached]').at(0);
  if (wanted) wanted.click();
  else if (match) finishMatch(won);
}

addRoom({
  screens: {
    home: {
      ...screen(
        () =>
          html`<button id="lobTrainer"></button><button id="onlineBtn" @click=${() => offered('guidedPlay')?.press()}></button>`,
      ),
      tab: 'home',
    },
    creatures: {
      ...screen(() =>
        S.creatures.map(
          ({ uid }) =>
            html`<a class="crx-card" data-creature=${uid} @click=${() => go('creature', uid)}></a>`,
        ),
      ),
      tab: 'creatures',
    },
    creature: screen(() => {
      // The first creature is the one trained, whichever uid the screen was opened with.
      const train = () => updateSave((save) => finishFirstTraining(save, save.creatures[0].uid, 3));
      return html`<p class="detail2"><a class="back" @click=${() => go('creatures')}></a><button class="cd2-train" @click=${train}></button></p>`;
    }),
    world: {
      ...screen(
        () =>
          html`<a data-enter="tidereef" @click=${() => updateSave((save) => finishFirstTaming(save, 1))}></a>`,
      ),
      tab: 'world',
    },
  },
  tabs: (['home', 'creatures', 'world'] as const).map((view, position) => ({
    view,
    position,
    label: () => view,
  })),
});
connectDrawing(drawBottomNav);
mountAppPage();
// The splash can only be looked up and removed once mountAppPage() has built the page.
pageElement('mvSplash').remove();
// Set once for the whole file and not undone between tests, so time stands still unless a test
// calls pass().
vi.useFakeTimers();

beforeEach(() => {
  localStorage.clear();
  newGame();
  updateSave(beginGuidance);
  // Emptied here so that the count checked in afterEach belongs to this test alone.
  report.clear();
  lend({
    DuelApp: {
      // Starting a battle only records it. Nothing is fought until finishMatch() is called.
      startShowdownLocal: () => enterMatch({ kind: 'showdown' }),
      startTutorialLocal: (_: unknown, { onDone }: { onDone(): void }) =>
        enterMatch({ kind: 'tutorial', onDone }),
      exitMatch: () => enterMatch(undefined),
    },
    collection: {
      noteGained() {},
      // The hatching is a bare layer with a main button, which doWhatIsAsked() finds and taps.
      // Closing it in whatever way passes on to the caller's onClose.
      playHatch: (_: unknown, onClose: () => void) =>
        openLayer({
          className: 'hatch-ov',
          onClose,
          content: ({ close }) => html`<a class="primary" @click=${close}></a>`,
        }),
    },
    social: { start() {}, nameStatus: async (name: string) => ({ status: name === 'Ann' ? 'taken' : 'ok' }) },
  });
});

afterEach(() => {
  page?.end();
  closeLayers();
  liveCoach.stop();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  // An error that was caught and reported would otherwise go unseen. Here a single report fails
  // the test.
  expect(report.counts()).toEqual({});
});

// Each row gives the flags to switch off, the result of the battle and the trophies expected at
// the end. Five rows by three ways of interrupting make fifteen runs.
describe.each([
  ['a first win', [], true, 0],
  ['a first loss', [], false, 0],
  ['the scripted tutorial', ['liveFirst'], true, 10],
  ['all the words', ['onbLean'], false, 0],
  ['cards in place of the pointer', ['promptQueue'], false, 0],
])('with %s', (_what, flagsOff, won, trophies) => {
  // The interruption runs after a step that changed the save. Back is pressed only when a layer is
  // open, while the reload goes through the whole of startPage().
  it.each([
    ['straight through', async () => {}],
    ['with Back after every step', async () => void (topLayer() && goBack())],
    ['with a reload after every step', startPage],
  ])('the guidance ends %s, and all is given once', async (_how, interrupt) => {
    switchOff(...flagsOff);
    await startPage();
    // The guidance is over at stage 5 with the egg given. The limit of 40 steps makes a guide that
    // is stuck fail at the expectations below instead of looping without end.
    for (let steps = 0; steps < 40 && !(S.ftue2?.stage === 5 && S.ftue2.egg); steps++) {
      const before = JSON.stringify(S);
      // A card that was put off is not shown again; its tab is there instead.
      if (!topLayer() && !match && flagsOff.includes('promptQueue')) walkOnUnled();
      await pass(200);
      doWhatIsAsked(won);
      await vi.dynamicImportSettled();
      await pass(2600);
      // Apart from the guide's own cover, two dialogs must never lie on top of each other.
      expect(findAll('.mv-layer[role]:not(.f2-cover)').length).toBeLessThan(2);
      // A step that left the save as it was is not interrupted. It may only have moved to another
      // screen, and a reload would take the player home again before the next tap.
      if (JSON.stringify(S) !== before) await interrupt();
    }
    // One match played, even with reloads in between, shows that the showdown was counted once.
    // The tutorial adds none, as finishMatch() does not count it.
    expect([S.ftue2?.stage, S.tutorialDone, S.trophies, S.matchesPlayed]).toEqual([5, true, trophies, 1]);
    // The starter is blazelion because the ring opens on its first entry and nobody turns it. A
    // gift given twice would show up as a third name.
    expect(speciesOwned()).toEqual(['blazelion', 'voltfox']);
  });
});

/**
 * Does the walking that the pointer would have led to: at stage 3 to the first creature's own
 * screen, at stage 4 to the world.
 */
function walkOnUnled(): void {
  if (S.ftue2?.stage === 3) go('creature', S.creatures[0].uid);
  if (S.ftue2?.stage === 4) go('world');
}

it('the starter stage goes round by arrows and swipes, and takes one choice', async () => {
  // Presses at x 200 and lets go at 200 plus the given distance, then reads the name on show. The
  // events bubble from the stage to the layer, which is where the listeners are.
  const drag = (by: number) => {
    for (const [type, clientX] of [
      ['pointerdown', 200],
      ['pointerup', 200 + by],
    ] as const)
      document.querySelector('.obd-stage')?.dispatchEvent(new PointerEvent(type, { bubbles: true, clientX }));
    return textOf('.obd-who h2');
  };
  await startPage();
  tap('.obd-arrow.is-previous');
  // The arrow has gone back from the first starter to the last, Hollin. A drag of 40 is under the
  // swipe limit of 45 and only pokes. Each drag of 50 to the left steps forward, round the end to
  // Rumbo and then on to Meander.
  expect([drag(-40), drag(-50), drag(-50)]).toEqual(['Hollin', 'Rumbo', 'Meander']);
  tap('#obdChoose');
  // From the first choice on the stage is bonding, so neither this other starter nor the second
  // press of the button may change anything.
  tap('[data-starter="blazelion"]');
  tap('#obdChoose');
  // This is the length of the bonding, after which the stage closes and the first battle begins.
  await pass(1700);
  expect([speciesOwned(), match?.kind]).toEqual([['aquaserpent'], 'showdown']);
});

it('the name step takes no empty name and no taken one', async () => {
  const enter = async (value: string) => {
    // Object.assign sets the value and returns the field, so the input event can be sent from it
    // in the same statement.
    Object.assign(pageElement('obdNameField'), { value }).dispatchEvent(new Event('input'));
    document.querySelector('form')?.dispatchEvent(new Event('submit'));
    await pass(10);
    return textOf('.obd-problem');
  };
  switchOff('onbLean', 'socialSafety');
  await startPage();
  // Without its angle brackets the first entry is empty and is refused on sight. Ann passes that
  // check and is refused by the lent nameStatus.
  expect([await enter('<>'), await enter('Ann')]).toEqual([
    expect.stringMatching(/Type a name/),
    expect.stringMatching(/taken/),
  ]);
  await enter('<Bo>');
  // The brackets are gone from the saved name, the portrait is the one the form began with, and
  // naming has led on to the starter stage.
  expect([S.name, S.trainerPortrait, topLayer()?.el.id]).toEqual(['Bo', 2, 'obdStarter']);
});

it('a first battle is not fought again when its page has died before it was paid', async () => {
  updateSave((save) => Object.assign(save, { welcomeDone: true }));
  await startPage();
  expect(match).toBeDefined();
  const won = { kind: 'mutation', won: true, place: 1, total: 4, kills: 0, winnerName: '' } as const;
  // Leaves the save as it is when a battle is over but its pay is still owed. The reload must
  // settle this instead of starting the battle again.
  updateSave((save) => noteDue(save, 'first', won, 1));
  await startPage();
  expect(match).toBeUndefined();
});

it('skipping the tutorial brings its trophies and leads to the first match', async () => {
  // With this flag off the first battle is the scripted tutorial, which is the one that can be
  // skipped.
  switchOff('liveFirst');
  updateSave((save) => Object.assign(save, { welcomeDone: true }));
  await startPage();
  tap('#f2Skip');
  tap('#f2SkipCard .primary');
  await pass(1000);
  expect([S.trophies, match, byId('f2Skip'), textOf('#f2Pointer')]).toEqual([
    10,
    undefined,
    null,
    'Tap to battle',
  ]);
});

it('without the guide, the tutorial runs from the how-to through the tour of the tabs', async () => {
  switchOff('onbLean', 'ftue');
  updateSave((save) => Object.assign(save, { welcomeDone: true, battleTrack: 'shuffle' }));
  await startPage();
  tap('#obdHowTo .primary');
  finishMatch(true);
  tap('#obdDone .primary');
  tap('#navTourAsk .primary');
  // Each title is read before the tap that moves the tour on. The first two stops are left by
  // their tab, the last by the button in the bubble.
  const titles = [];
  for (const next of ['[data-tab="home"]', '[data-tab="creatures"]', '.nt-bubble .primary']) {
    await pass(300);
    titles.push(textOf('#navTourTitle'));
    tap(next);
  }
  expect(titles).toEqual(['Home', 'Creatures', 'Profile']);
  // The chosen battle music must come out of the tutorial as it went in.
  expect(S).toMatchObject({ tutorialDone: true, navTutorialDone: true, battleTrack: 'shuffle', trophies: 0 });
  expect(byId('navTourLayer')).toBeNull();
});

it.each([
  [true, 'Drag to move'],
  [false, 'Move with WASD'],
])('the coach speaks of the device in hand (thumbs: %s), and goes with the match', async (matches, words) => {
  // The tests change what this returns: an object stands for a hero on the field, null for a match
  // that has none yet.
  const heroSig = vi.fn((): object | null => ({ x: 0, y: 0, fires: 0, supers: 0, alive: true, up: true }));
  vi.stubGlobal('matchMedia', () => ({ matches }));
  // With this property removed, the two rows differ only in what the stubbed matchMedia answers.
  Reflect.deleteProperty(window, 'ontouchstart');
  const isPaused = vi.fn(() => false);
  lend({ match3d: { heroSig, isPaused } });
  liveCoach.start();
  await pass(1500);
  expect([textOf('#f2LiveCoach'), liveCoach.current()]).toEqual([words, 'move']);
  isPaused.mockReturnValue(true);
  await pass(200);
  expect(liveCoach.current()).toBeNull();
  // No hero, but a visible game element: this is how a match looks while it loads, and the coach
  // has to outlast it. Hiding the element is what ends the coach.
  heroSig.mockReturnValue(null);
  const game =
    byId('game') ?? document.body.appendChild(Object.assign(document.createElement('div'), { id: 'game' }));
  game.hidden = false;
  await pass(2400);
  expect(byId('f2LiveCoach'), 'a match that loads once more keeps its coach').not.toBeNull();
  game.hidden = true;
  await pass(200);
  expect(byId('f2LiveCoach')).toBeNull();
});

it('the planner asks for the models again after a failure', async () => {
  const models = Response.json(['blazelion', 'thornstag', 'aquaserpent']);
  // The first request fails and the second brings the list. The third round must manage with what
  // it has, as no further answer is prepared.
  vi.stubGlobal('fetch', vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValueOnce(models));
  lend({ match3d: { enabled: () => true } });
  const planner = createPlanner();
  const reasons = [planner.plan({ sp: 'blazelion' }).why];
  // The string only serves to run the loop three times.
  for (const _ of '123') {
    await planner.prime();
    reasons.push(planner.plan({ sp: 'blazelion' }).why);
  }
  expect(reasons).toEqual(['manifest-pending', 'hero-has-no-mesh', 'ok', 'ok']);
});

it('the marks count a refused first match once, and keep the tutorial step for half an hour', async () => {
  const marks = createMarks();
  // mark() answers true only for a name that was not marked before. Asking also marks it, so each
  // name can be asked about once.
  const isMarked = (name: string) => !marks.mark(name);
  for (const step of [1, 5, 2]) marks.tutStep(step);
  // A second object gives the answer, so the step is kept outside the first one. The highest step
  // counts: after 1, 5 and 2 the result is 4, one below the 5.
  expect(createMarks().tutResume()).toBe(4);
  // 31 minutes is just past the half hour, so the step is forgotten.
  vi.setSystemTime(Date.now() + 31 * 60_000);
  expect(marks.tutResume()).toBe(0);
  marks.matchStart('showdown');
  marks.renderer('fb');
  // A second start with no end in between is the same first match tried again, so m2start must
  // stay unmarked.
  marks.matchStart('showdown');
  marks.matchEnd(null);
  marks.matchEnd(true);
  expect(['m1end', 'win1', 'rfb', 'm2start'].map(isMarked)).toEqual([true, true, true, false]);
});

it('a returning player hears of new names, then of gems, each once', async () => {
  const returning = {
    welcomeDone: true,
    tutorialDone: true,
    ftue2: undefined,
    seenRenames2026: false,
    gemsNote: 120,
  };
  updateSave((save) => Object.assign(save, returning));
  await startPage();
  const told = [];
  // Notices are queued anew in each round, yet one that was told may not return. The third round
  // therefore finds no layer.
  for (const _ of '123') {
    queueNotices();
    await pass(2000);
    told.push(topLayer()?.el.id);
    goBack();
  }
  expect(told).toEqual(['renameNote', 'gemsNote', undefined]);
});

it('the nursery card leads to the nests and points at them until they are tapped', async () => {
  // There are two doors, so the test can tell that only the one the card spoke of is marked.
  const nests = () => html`<a data-door="nursery"></a><a data-door="forge"></a>`;
  addRoom({ screens: { sanctuary: { ...screen(nests), fromLink: () => ({ arg: undefined }) } } });
  showIntro('nursery');
  tap('.news-card .primary');
  await pass(100);
  const pointedAt = () => findAll('.news-here').map(({ dataset }) => dataset.door);
  expect([textOf('.news-card'), pointedAt()]).toEqual([undefined, ['nursery']]);
  tap('[data-door="nursery"]');
  expect(pointedAt()).toEqual([]);
});
