// A mutation match: the card of the mutation just dealt, the time to the next wave, and the clone button.

import { restartAnimation, setStyle, setText } from '../../../../base/ui/dom-writes';
import { isOwnKey } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import type { MutationId } from '../../../../game/sim';
import type { ControlLayout } from '../../input/control-layout';
import { keyName } from '../../input/key-names';
import { placeButton } from '../../input/touch-controls';
import type { Game3d } from '../../world/game3d';
import type { Hud } from '../main/hud';
import { add, addDrawing, addHidden, addPicture, onChange, setPicture, show } from '../screen/dom';
import { cloneDrawing } from '../screen/drawings';
import { countText, matchText } from '../texts';
import type { Panel } from './panels';

/**
 * Besides giving the card its colour, the keys serve as the list of known mutations: `describe`
 * looks up texts only for ids found here. A new mutation needs an entry.
 */
const TINTS: Readonly<Record<MutationId, string>> = {
  tiny: '#facc15',
  giant: '#fb923c',
  fireball: '#f87171',
  clone: '#a78bfa',
  ghost: '#94a3b8',
  bouncy: '#4ade80',
  hyper: '#38bdf8',
  shield: '#7dd3fc',
  gravity: '#c084fc',
  magnet: '#f472b6',
};
const CARD_SECONDS = 5;
/** A press is held for so many frames, since not every frame steps the simulation. */
const PRESS_FRAMES = 6;
/** From the outermost action button towards the middle of the screen, in its radii. */
const TOUCH_OFFSET = { inward: 2.35, down: 0.6, size: 0.88 } as const;

export function mutationPanel(parent: HTMLElement, game: Game3d): Panel {
  const next = add(parent, 'div', 'hud-chip mh-next');
  const card = addHidden(parent, 'hud-chip mh-card');
  const picture = addPicture(card);
  const column = add(card, 'div');
  add(column, 'small', '', matchText('mh.mutation'));
  const name = add(column, 'span');
  const description = add(column, 'p');
  // What the card last showed. The time starts at minus infinity, so that the age of the card is
  // infinite and it stays hidden until the first mutation is dealt.
  const dealt = { id: '', round: -1, at: Number.NEGATIVE_INFINITY };

  const describe = (id: string) => {
    // An id without a tint still gets a card: with the colour of `clone`, the bare id as its name
    // and no description.
    const known = isOwnKey(TINTS, id);
    setStyle(card, '--mc', known ? TINTS[id] : TINTS.clone);
    setText(name, known ? matchText(`mut.${id}`) : id);
    setText(description, known ? matchText(`mut.${id}.desc`) : '');
    setPicture(picture, `/assets/mutations/${encodeURIComponent(id)}.webp`);
    restartAnimation(card);
  };
  // Two clocks are at work. The wave is counted down on the state's `t`, while the age of the card
  // is measured on `game.t`, both when it is dealt and when it is checked.
  return ({ rules, t, over }, hero) => {
    if (!rules?.mutation) return;
    const { st, round, nextAt } = rules.mutation;
    const id = st[hero.idx]?.id;
    // The round is compared too, so that the same mutation dealt twice in a row brings the card
    // back.
    if (id && (id !== dealt.id || round !== dealt.round)) {
      setFields(dealt, { id, round, at: game.t });
      describe(id);
    }
    show(card, Boolean(id) && hero.alive && !over && game.t - dealt.at < CARD_SECONDS);
    // Rounded up and never below 0: with the wave at 30 and the time at 25.8, the 4.2 seconds left
    // read as 5.
    if (show(next, !over)) setText(next, countText('mh.nextMut', Math.max(0, Math.ceil(nextAt - t))));
  };
}

/**
 * Pointer and key only set a frame counter; the returned update turns it into the control that the
 * simulation reads.
 */
export function cloneButton(hud: Hud, game: Game3d, signal: AbortSignal): Panel {
  const button = addHidden(hud.root, 'btn ctl clone');
  addDrawing(button, cloneDrawing());
  // The key is named only if there is no touch layout when the button is made.
  add(button, 'kbd', '', matchText('key.clone') + (hud.buttons.touch.lay ? '' : ' R'));
  let framesHeld = 0;
  button.addEventListener('pointerdown', (event) => {
    event.preventDefault();
    framesHeld = PRESS_FRAMES;
  });
  const pressKey = (event: KeyboardEvent) => {
    if (keyName(event) === 'r') framesHeld = PRESS_FRAMES;
  };
  // The window outlives the match, so this listener needs the signal to be removed.
  window.addEventListener('keydown', pressKey, { signal });

  const followLayout = onChange((layout: ControlLayout | null) => {
    if (!layout) return;
    const { x, y, r } = layout.special ?? layout.superB;
    // The sign points from the aiming stick to the moving one, so a mirrored layout works as well.
    // With `move.x` 100, `aim.x` 700 and `r` 40, the button lies 94 to the left and 24 below, with
    // a radius of 35.2.
    const inward = Math.sign(layout.move.x - layout.aim.x) * TOUCH_OFFSET.inward;
    placeButton(button, { x: x + inward * r, y: y + TOUCH_OFFSET.down * r, r: TOUCH_OFFSET.size * r });
  });
  return ({ rules }, hero) => {
    const mutated = rules?.mutation?.st[hero.idx];
    const usable = mutated?.id === 'clone' && mutated.ready && mutated.active === null && hero.alive;
    // The button stays visible while the clone isn't ready, but is marked as off.
    show(button, mutated?.id === 'clone');
    button.classList.toggle('off', !usable);
    followLayout(hud.buttons.touch.lay);
    // Read before the counter drops, so a press lasts six updates. The counter also runs while the
    // clone is unusable: a press made three frames too early still works for the remaining three,
    // and an older one lapses.
    game.controls.clone = usable && framesHeld > 0;
    framesHeld = Math.max(0, framesHeld - 1);
  };
}
