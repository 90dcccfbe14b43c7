// `?gallery`: all eight emblems side by side, for whoever works on them.
import { setFields } from '../../../game/core/records';
import { EMBLEM_TIERS } from '../protocol/emblems';
import type { EmblemActor } from './actor';
import type { EmblemStage } from './stage';

/**
 * Shows one actor per tier with a numbered label, and replays entrances from a button or a click.
 * The returned function has to run again whenever actors or camera move, because labels get their
 * page position only there.
 */
const LABEL_BELOW = -1.72;
const PORTRAIT_BELOW = 0.95;

/** Returns what keeps the labels under their emblems. */
export function setUpGallery(stage: EmblemStage, canvas: HTMLCanvasElement): () => void {
  const add = (tag: string, textContent: string) =>
    document.body.appendChild(setFields(document.createElement(tag), { textContent }));
  const actors = EMBLEM_TIERS.map((tier) => stage.addActor(tier));
  const labels = actors.map(({ tier }, index) => add('label', `${tier}\n${index + 1} / ${actors.length}`));
  // Read once at set-up: a 390 by 844 window gives 0.46, so two columns and four rows.
  const columns = innerWidth / innerHeight < PORTRAIT_BELOW ? 2 : 4;
  stage.frameGrid(columns, actors.length / columns);
  add('button', 'Replay all').addEventListener('click', () => {
    for (const actor of actors) actor.reveal();
  });
  canvas.addEventListener('click', ({ clientX, clientY }) => {
    const distance = (actor: EmblemActor) => {
      const [x, y] = stage.project(actor);
      return Math.hypot(x - clientX, y - clientY);
    };
    // The nearest emblem answers even a click between two. Sorting a copy keeps actors in step
    // with labels, which are paired by index.
    actors.toSorted((one, other) => distance(one) - distance(other))[0].reveal();
  });
  return () => {
    for (const [index, { style }] of labels.entries()) {
      const [x, y] = stage.project(actors[index], LABEL_BELOW);
      setFields(style, { left: `${x}px`, top: `${y}px` });
    }
  };
}
