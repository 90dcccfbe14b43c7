// The beams from the platforms to the core, laid between the places that these really have on the stage.
import { svg } from 'lit-html';
import { reducedMotion } from '../../../base/ui/feel';
import { html, renderInto } from '../../../base/ui/html';
import { findAll } from '../../../base/ui/page';
import { times } from '../../../game/core/numbers';
import { centreOf } from '../common/looks';
import { bolt, bow, type Point } from './lightning';
import { BEAM_ENDS } from './world';

const RISE = 0.18;
/**
 * Bolts are added from three filled platforms on, one per entry in reaches. The reach grows with
 * the number filled: with four filled, the two bolts get 10 + 3 * 4 = 22 and 14 + 3 * 4 = 26.
 */
const ARCS = { fromFilled: 3, segments: 7, reaches: [10, 14], perPlatform: 3 };
/** By the number of filled platforms. */
const SPARKS = [
  { count: 0, seconds: 0, radius: 0 },
  { count: 0, seconds: 0, radius: 0 },
  { count: 1, seconds: 1.6, radius: 2 },
  { count: 2, seconds: 1.05, radius: 2.6 },
  { count: 3, seconds: 0.7, radius: 3.2 },
];

/**
 * Measures elements on the page, so it has to run after the stage is laid out, and again when
 * places or classes change. While the holder has no width or the core is absent, it returns early
 * and leaves the holder's content alone.
 */
export function drawBeams(stage: HTMLElement): void {
  const [holder, core] = [stage.querySelector<HTMLElement>('.pz-beams'), stage.querySelector('.pz-core')];
  if (!holder?.clientWidth || !core) return;
  const { left, top } = holder.getBoundingClientRect();
  const pointOn = (element: Element, down: number): Point => {
    const { x, y } = centreOf(element, down);
    return { x: x - left, y: y - top };
  };
  const target = pointOn(core, BEAM_ENDS.core);
  // Counted before the beams are built, because a lit beam's sparks and bolts depend on the total
  // and not on its own slot alone.
  const filled = findAll('.is-lit', stage).length;
  const beams = findAll('.pz-platform', stage).map((platform, slot) => {
    if (!platform.matches('.is-lit'))
      return svg`<path class="faint" d=${bow(pointOn(platform, BEAM_ENDS.pedestal), target, RISE)}/>`;
    // From the platform, not the creature, which may be in the middle of its landing.
    return litBeam(pointOn(platform, -0.4), target, slot, filled, platform.matches('.is-new'));
  });
  renderInto(holder, html`<svg aria-hidden="true">${beams}</svg>`);
}

function litBeam(from: Point, to: Point, slot: number, filled: number, isNew: boolean) {
  const path = bow(from, to, RISE);
  // The filled count is an index into SPARKS, so it must stay within 0 to 4. Row 0 has no sparks,
  // which is how reduced motion switches them off.
  const { count, seconds, radius } = SPARKS[reducedMotion() ? 0 : filled];
  const arc = (reach: number) =>
    svg`<path class="arc" d=${bolt(from, to, ARCS.segments, reach + ARCS.perPlatform * filled)}/>`;
  // The negative delay starts a spark partway along its path, so that the sparks are spread out
  // from the first frame. With two filled, the second spark on slot 1 gets -(1.05 / 2 * 1 + 0.23)
  // = -0.755s.
  const spark = (index: number) =>
    svg`<circle r=${radius} style="offset-path:path('${path}');animation-duration:${seconds}s;animation-delay:${-((seconds / count) * index + 0.23 * slot)}s"/>`;
  return svg`<path class="glow" d=${path}/><path class="lit" d=${path}/>
    ${filled >= ARCS.fromFilled ? ARCS.reaches.map(arc) : ''}${times(count, spark)}
    ${isNew ? svg`<path class="strike" pathLength="1" d=${path}/>` : ''}`;
}
