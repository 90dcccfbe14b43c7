// Plays a creature's super or special over its picture.
import type { Lifetime } from '../../../base/platform/lifetime';
import type { CreatureRecord } from '../../../base/save';
import { reducedMotion } from '../../../base/ui/feel';
import { clamp } from '../../../game/core/numbers';
import { report } from '../../../game/core/report';
import { layGround, loadArt, type Move, openCanvas, playMove } from '../../../stage/fx2d/moves';

export interface ShownCreature {
  creature: CreatureRecord;
  root: HTMLElement;
  lifetime: Lifetime;
}

const PLAYS = 3;
const WAIT_MS = { art: 3100, super: 2400, special: 2000, afterLast: 2600 };
/** A picture of this height is drawn over at the effects' own size. */
const PLAIN_HEIGHT = 96;

let playing: Lifetime | undefined;

/** Ends an earlier one. `otherwise` is for a device without WebGL. */
export async function showMove(page: ShownCreature, move: Move, otherwise: () => void): Promise<void> {
  playing?.end();
  const lifetime = page.lifetime.child('detail.move');
  playing = lifetime;
  const hero = page.root.querySelector<HTMLElement>('.cd2-hero');
  if (!hero) return;
  // On an upright screen the button lies far below.
  hero.scrollIntoView({ block: 'nearest', behavior: reducedMotion() ? 'instant' : 'smooth' });
  try {
    const art = loadArt();
    const canvas = await openCanvas(hero, lifetime);
    // Late art is no reason to show nothing: the first play then does without it.
    await Promise.race([art, lifetime.wait(WAIT_MS.art)]);
    // The player may have left, or tapped another move, while all this was loading.
    if (lifetime.ended) return;
    const { centre, feet, zoom } = measure(hero);
    layGround(canvas, centre.y, feet);
    for (let play = 1; play <= PLAYS && !lifetime.ended; play++) {
      playMove(canvas, move, page.creature.sp, centre, {
        part: 'whole',
        isShowcase: true,
        stage: page.creature.stage,
        zoom,
        parent: canvas.effects,
        decalParent: canvas.ground,
      });
      await lifetime.wait(play === PLAYS ? WAIT_MS.afterLast : WAIT_MS[move]);
    }
    lifetime.end();
  } catch (error) {
    lifetime.end();
    report('detail.move', error);
    otherwise();
  }
}

/** Where the creature stands in its frame, and how large. */
function measure(hero: HTMLElement) {
  const frame = hero.getBoundingClientRect();
  const figure = (hero.querySelector('.figure') ?? hero).getBoundingClientRect();
  const top = figure.top - frame.top;
  const fitting = Math.min(frame.width, frame.height) / 480;
  return {
    centre: { x: figure.left - frame.left + figure.width / 2, y: top + 0.62 * figure.height },
    feet: top + 0.94 * figure.height,
    zoom: clamp((0.7 * figure.height) / PLAIN_HEIGHT, 0.3, Math.max(0.3, fitting)),
  };
}
