// A creature that can't live on its pedestal shows its attacks in 2D: the basic one in a small looping
// scene, the others over its picture. None of that code is fetched for a living one.
import type { Lifetime } from '../../../base/platform/lifetime';
import type { CreatureRecord } from '../../../base/save';
import { type Content, html } from '../../../base/ui/html';
import { onDemand } from '../../../base/ui/on-demand';
import { classes } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { PROJ_SHAPES, SPECIES, typeColour } from '../../../game/rules/creatures';
import { thumbnailHTML } from '../common/looks';
import type { ShownCreature } from './flat-moves';
import { preview } from './preview';

const demoCode = onDemand('detail.demo', () => import('../../../stage/fx2d/demo'));
const movesCode = onDemand('detail.moves', () => import('./flat-moves'));

let page: ShownCreature | undefined;
let strip: { canvas: HTMLCanvasElement; form: string; lifetime: Lifetime } | undefined;

export function demoStripHTML(creature: CreatureRecord): Content {
  if (preview.isExpected) return '';
  const looksAway = MV.render?.artFacesLeft?.(creature.sp);
  return html`<div class=${classes('cd2-strip', looksAway && 'cd2-looks-away')} aria-hidden="true">
    ${thumbnailHTML(creature)}<canvas></canvas>
  </div>`;
}

/** After every render: a new form, or a strip that was hidden, starts from the beginning. */
export function followDemoStrip(shown: ShownCreature): void {
  page = shown;
  const canvas = shown.root.querySelector<HTMLCanvasElement>('.cd2-strip > canvas');
  const form = `${shown.creature.sp} ${shown.creature.stage}`;
  if (strip && strip.canvas === canvas && strip.form === form && !strip.lifetime.ended) return;
  strip?.lifetime.end();
  strip = canvas ? { canvas, form, lifetime: shown.lifetime.child() } : undefined;
  if (strip) void startStrip(shown.creature, strip.canvas, strip.lifetime);
}

/** False when there is none. */
export function replayDemoStrip(): boolean {
  if (!strip || !page) return false;
  strip.lifetime.end();
  followDemoStrip(page);
  return true;
}

/** Three times over the creature's picture. `otherwise` is for a device that can't draw it. */
export function showFlatMove(kind: 'super' | 'special', otherwise: () => void): void {
  const shown = page;
  if (!shown || preview.isExpected) otherwise();
  else movesCode.use((code) => code.showMove(shown, kind, otherwise));
}

async function startStrip(
  { sp, stage }: CreatureRecord,
  canvas: HTMLCanvasElement,
  lifetime: Lifetime,
): Promise<void> {
  try {
    const { playDemo } = await demoCode.load();
    const look = { element: SPECIES[sp].type, colour: typeColour(sp), shape: PROJ_SHAPES[sp], stage };
    if (!lifetime.ended) playDemo(canvas, look, lifetime);
  } catch (error) {
    report('detail.demo', error);
  }
}
