// The players' cards before a match: they arrive, are shown off, wait for the match to load, and leave.
import { urlSwitch } from '../../../../base/platform/address';
import { Lifetime } from '../../../../base/platform/lifetime';
import { localStore } from '../../../../base/platform/storage';
import { S } from '../../../../base/save';
import { setText } from '../../../../base/ui/dom-writes';
import { reducedMotion } from '../../../../base/ui/feel';
import { findAll } from '../../../../base/ui/page';
import { funFlags } from '../../../../game/core/flags';
import { keys } from '../../../../game/core/keys';
import { clamp01 } from '../../../../game/core/numbers';
import { MV } from '../../../../game/core/registry';
import { attempt, report } from '../../../../game/core/report';
import { notePeak } from '../../../../game/meta/player-card';
import type { CardIntroKind, IntroCard, IntroOptions } from '../types';
import { move } from './effects';
import { enter } from './entrances';
import { FLY_OUT, flyOutMs, showcasePlan } from './plan';
import { groupPlayers } from './players';
import { buildScene, type Scene } from './scene';
import type { Show } from './show';
import { runShowcase } from './showcase';

/**
 * Counted from the start of the intro to the start of its exit. The wait at the gate has its own
 * limit.
 */
const SAFETY_MS = { showcase: 14_000, plain: 9000 };
const LONGEST_WAIT_MS = { gate: 46_000, done: 2500 };
const FADE_MS = { in: 180, out: 220, still: 120, skip: 150 };

/**
 * There is one intro at a time, and they share the id of the overlay, so a new one ends the old
 * one before it builds anything.
 */
let current: Lifetime | undefined;

/**
 * False, with nothing shown, when it is switched off or a player has no species. Otherwise `done` is called exactly
 * once, also after a failure, unless `stopCardIntro` comes first. The overlay stays a moment for a promise from it.
 */
export function playCardIntro(
  kind: CardIntroKind,
  players: readonly IntroCard[],
  options: IntroOptions,
  done: () => unknown,
): boolean {
  const isOff = urlSwitch('pcards') === '0' || localStore.get(keys.playerCards) === '0';
  // Tested before the old intro is stopped: a call that is refused leaves a running intro alone.
  if (isOff || !players.length || players.some(({ sp }) => !sp)) return false;
  stopCardIntro();
  const life = new Lifetime('pcard');
  current = life;
  try {
    begin(kind, players, options, done, life);
  } catch (error) {
    report('pcard.intro', error);
    // Ended before `done` is called, so that no timer set up before the failure can call it again.
    // The result is still true, as the caller has had its `done`.
    life.end();
    attempt('intro.done', done);
  }
  return true;
}

export function stopCardIntro(): void {
  current?.end();
}

function begin(
  kind: CardIntroKind,
  players: readonly IntroCard[],
  options: IntroOptions,
  done: () => unknown,
  life: Lifetime,
): void {
  notePeak(S);
  const [isStill, isStorybook, isOnline] = [
    reducedMotion(),
    funFlags.on('introStorybook'),
    Boolean(options.online),
  ];
  // Storybook intros are brisk only offline; online they keep the usual pace.
  const isBrisk = isStorybook && !isOnline;
  const wantsShowcase = options.showcase !== false && funFlags.on('introShow');
  const groups = groupPlayers(kind, players, options.mode ?? kind);
  const sizes = groups.map(({ length }) => length);
  // A brisk intro has no plan unless it is still. It then ends with the short spotlight and lock
  // of `enterCrowd`, or with a plain hold.
  const plan = wantsShowcase && (isStill || !isBrisk) ? showcasePlan(kind, sizes, isStill) : undefined;
  // Registered before the scene is built, so that an overlay left by a failure halfway is removed
  // too.
  life.add(() => document.getElementById('pcIntro')?.remove());
  const scene = buildScene(kind, groups, { ...options, playerCount: players.length, isStill, isStorybook });
  const safetyMs = wantsShowcase ? SAFETY_MS.showcase : SAFETY_MS.plain;
  const steering = steer(scene, { ...options, isStill, safetyMs, done, life });
  const show: Show = {
    ...scene,
    ...steering,
    kind,
    isStill,
    isStorybook,
    isBrisk,
    isOnline,
    wantsShowcase,
    plan,
  };

  life.listen(window, 'resize', scene.sizeCards);
  attempt('intro.stills', () => MV.MVMatchStill?.upgrade(scene.part('stage'), 'intro'));
  attempt('intro.music', () => MV.MVMusic?.suspend());
  enter(show);
  if (plan) runShowcase(show, plan);
  // Last, so that the entrances measure a stage that stands still.
  if (isStill) move(scene.overlay, { opacity: [0, 1] }, FADE_MS.still);
  else
    move(scene.overlay, { opacity: [0, 1], scale: [1.07, 1] }, FADE_MS.in, {
      easing: 'cubic-bezier(.22,.61,.36,1)',
    });
}

interface Steering extends IntroOptions {
  isStill: boolean;
  safetyMs: number;
  done(): unknown;
  life: Lifetime;
}

/** Three nested lifetimes: the overlay, the intro until it finishes, and its steps until the exit begins. */
function steer(
  scene: Scene,
  { gate, progress, isStill, safetyMs, done, life }: Steering,
): Pick<Show, 'at' | 'armSkip' | 'exit'> {
  // Leaving ends `steps` alone, so the progress display goes on while the gate is awaited.
  // Finishing ends `running` and both with it, and `life` remains for the fade.
  const running = life.child();
  const steps = running.child();
  const isHeld = localStore.get(keys.debugIntroHold) === '1';
  let cardsStay = false;
  // As one of the steps, this limit falls away once the exit begins. Otherwise a gate that takes
  // longer than it would be cut off.
  if (!isHeld) steps.after(safetyMs, finish);
  if (progress) running.frames(() => showProgress(scene, attempt('pcard.progress', progress)));

  function at(ms: number, step: () => void): void {
    steps.after(ms, () => {
      try {
        step();
      } catch (error) {
        report('pcard.step', error);
        // A step that throws finishes the intro instead of leaving the player with half of it, and
        // `done` is still called.
        finish();
      }
    });
  }

  function armSkip(): void {
    if (!isHeld) return;
    scene.overlay.classList.add('pci-can-skip');
    steps.listen(scene.overlay, 'click', () => leave(true));
  }

  function leave(isSkip: boolean): void {
    // The exit starts once. `finish` also ends the steps, so an exit that comes after it does
    // nothing.
    if (steps.ended) return;
    steps.end();
    scene.overlay.classList.remove('pci-can-skip');
    scene.overlay.classList.toggle('pci-waiting', Boolean(gate));
    // With no gate this goes on at once. Otherwise it waits for the promise, for 46 seconds at
    // most, and not at all once `running` has ended.
    whenSettled(gate && attempt('pcard.gate', gate), LONGEST_WAIT_MS.gate, running, () => {
      // On a slow device a match takes a while to come up even when it is ready. Without the cards that would be an
      // empty screen.
      cardsStay = Boolean(gate) && !isStill && !isSkip;
      // Here the order is turned round: `done` is called while the cards are still up, and they
      // fly out once its promise has settled or 2.5 seconds have passed.
      if (cardsStay) {
        finish();
        return;
      }
      if (!isStill) flyOut(scene, isSkip);
      // Still cards have no flight to wait for, and a skip does not wait for its own: the fade of
      // the overlay runs over it.
      if (isStill || isSkip) finish();
      else running.after(flyOutMs(scene.slots.length), finish);
    });
  }

  function finish(): void {
    // The safety limit, a failing step and the normal exit can all lead here, and this check is
    // what keeps `done` to one call.
    if (running.ended) return;
    running.end();
    whenSettled(attempt('intro.done', done), LONGEST_WAIT_MS.done, life, () => {
      // The overlay goes when the last card has gone: for ten cards after 280 + 22 * 10 + 20 = 520
      // ms.
      if (cardsStay) {
        flyOut(scene, false);
        life.after(flyOutMs(scene.slots.length), () => life.end());
        return;
      }
      const fadeMs = isStill ? FADE_MS.still : FADE_MS.out;
      // Kept at the last frame, or the overlay would flash up again between the end of the fade
      // and its removal.
      move(scene.overlay, { opacity: [1, 0] }, fadeMs, { fill: 'forwards' });
      life.after(fadeMs, () => life.end());
    });
  }

  return { at, armSkip, exit: () => isHeld || leave(false) };
}

/** At once for what is no promise; never once `life` has ended. */
function whenSettled(result: unknown, limitMs: number, life: Lifetime, then: () => void): void {
  // A child of `life`, so ending that also ends the wait, and a promise that settles later finds
  // it over.
  const waiting = life.child();
  const proceed = () => {
    if (waiting.ended) return;
    waiting.end();
    then();
  };
  if (!(result instanceof Promise)) {
    proceed();
    return;
  }
  waiting.after(limitMs, proceed);
  // A rejection counts as settled. Whichever comes first, the limit or the promise, ends the wait,
  // and the other then does nothing.
  result.then(proceed, proceed);
}

function flyOut({ slots }: Scene, isSkip: boolean): void {
  const frames = isSkip ? { translate: '0 -18px', scale: 0.92 } : { translate: '0 -24px', scale: 0.88 };
  for (const [index, { el }] of slots.entries()) {
    const options = {
      delay: isSkip ? 0 : index * FLY_OUT.stagger,
      easing: 'ease-in',
      fill: 'forwards',
    } as const;
    // A single frame starts from wherever the card is now, even in the middle of another movement.
    // Filling forwards keeps it gone until the overlay is removed.
    move(el, [{ ...frames, opacity: 0 }], isSkip ? FADE_MS.skip : FLY_OUT.ms, options);
  }
}

function showProgress({ part }: Scene, load?: { frac: number; label: string }): void {
  if (!load) return;
  const block = part('load');
  const percent = Math.round(clamp01(load.frac) * 100);
  setText(findAll('small', block)[0], load.label);
  // This runs every frame, so the bar is written only when the whole percentage changes.
  if (block.getAttribute('aria-valuenow') === String(percent)) return;
  block.setAttribute('aria-valuenow', String(percent));
  block.style.setProperty('--pci-loaded', String(percent / 100));
}
