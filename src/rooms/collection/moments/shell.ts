// The flat egg's shell in a hatching: the cracks that spread over it, and the shards that fly when it bursts.
import type { Lifetime } from '../../../base/platform/lifetime';
import type { EggDesign } from '../../../base/ui/art/egg-designs';
import { elementOf, html, type Markup } from '../../../base/ui/html';
import { between, plusMinus } from '../../../game/core/chance';
import { TAU } from '../../../game/core/numbers';
import { centreOf } from '../common/looks';

/**
 * Shares of the taps at which a layer of cracks shows. With 18 taps they come at the 6th, the 10th
 * and the 15th.
 */
const CRACKS_FROM = { light: 0.3, heavy: 0.55, extreme: 0.8 };
const TRUNK = 'M28 11l-3 7 5 6-4 7 5 7-4 6 2 7';
const TWIGS = 'M25 18l-7 2-3 4M30 24l8-2 4 3M26 31l-7 4M31 38l7 3';
const BOUGHS = 'M15 24l-6 2M42 25l5 6 4-1M19 35l-3 7-7 2M38 41l3 6 5 1M27 44l-7 6 1 5M29 51l5 5';
const RIM =
  'M10 17l5 3M46 17l-5 3M28 4l1 6M1 35l7 1 2 3M55 36l-7-1-2 3M6 51l6-2M50 52l-6-3M16 60l3-5M40 60l-3-5';
/**
 * The shards start 18 ms apart, so the eleventh starts at 180 ms and is gone at 880.
 */
const SHARDS = { count: 11, flightMs: 700, gapMs: 18, easing: 'cubic-bezier(.15,0,.85,1)' };
const SHARD_CUTS = [
  '0 20%, 70% 0, 100% 100%',
  '10% 0, 100% 30%, 60% 100%, 0 70%',
  '50% 0, 100% 80%, 0 100%',
  '0 0, 100% 10%, 75% 100%, 30% 65%',
  '0 60%, 40% 0, 100% 45%',
  '20% 0, 85% 15%, 100% 100%, 0 80%',
];

/**
 * The three layers are always in the markup and only their opacity changes, so the redraw after a
 * tap alters styles, not shapes. The whole drawing also darkens as it goes: about 0.5 when it
 * first shows at 0.3, and full from about 0.88.
 */
export function cracksHTML(cracked: number, colour: string): Markup {
  const from = (share: number, opacity = 1) => `opacity:${cracked >= share ? opacity : 0}`;
  return html`<svg id="_hcr" viewBox="0 0 56 64" aria-hidden="true" style="color:${colour};${from(CRACKS_FROM.light, Math.min(1, 0.25 + 0.85 * cracked))}">
    <g transform="translate(28 32) scale(.76 .92) translate(-28 -32)">
      <g id="_crl"><path class="groove" d=${TRUNK + TWIGS} stroke-width="2.4"/><path d=${TRUNK} stroke-width="1.3"/><path d=${TWIGS} stroke-width=".9"/></g>
      <g id="_crh" style=${from(CRACKS_FROM.heavy)}>
        <path class="groove" d=${BOUGHS} stroke-width="2.2"/><path d=${TRUNK} stroke-width="2"/><path d=${TWIGS + BOUGHS} stroke-width="1.2"/>
        <path d=${TRUNK} stroke="#fff" stroke-width=".6"/>
      </g>
      <path id="_crx" style=${from(CRACKS_FROM.extreme)} d=${RIM} stroke="#fff" stroke-width="1.2"/>
    </g>
  </svg>`;
}

/**
 * Must be called while the egg is still laid out, because the place and the size of the shards are
 * measured from it.
 */
export function throwShards(
  egg: Element,
  over: HTMLElement,
  { c1, c2, c3 }: EggDesign,
  lifetime: Lifetime,
): void {
  const { x, y } = centreOf(egg);
  // The measures suit an egg 140 pixels wide.
  const scale = egg.clientWidth / 140;
  const colours = [c1, c2, c3, '#f8f3ee', '#ffffff'];
  for (let index = 0; index < SHARDS.count; index++) {
    // An even share of the circle for each shard, shifted a little at random so the ring does not
    // look drawn.
    const angle = (index / SHARDS.count) * TAU + plusMinus(Math.random, 0.35);
    // On an egg 70 pixels wide the scale is 0.5, so the reach lies between 42.5 and 97.5 pixels.
    const [reach, width] = [between(Math.random, 85, 195) * scale, between(Math.random, 13, 32) * scale];
    // Five colours and six cuts run out of step, so no two of the eleven shards share both.
    const look = `background:${colours[index % colours.length]};clip-path:polygon(${SHARD_CUTS[index % SHARD_CUTS.length]})`;
    const shard = over.appendChild(
      elementOf(html`<i class="hatch-shard" style="left:${x}px;top:${y}px;width:${width}px;${look}"></i>`),
    );
    const end = `translate(${Math.cos(angle) * reach}px, ${Math.sin(angle) * reach}px) rotate(${plusMinus(Math.random, 210)}deg)`;
    const delay = SHARDS.gapMs * index;
    // The animation keeps nothing after its end: a shard left in place would jump back to the
    // middle, fully visible. That is why it is removed as soon as its delay and flight are over.
    shard.animate(
      { transform: ['none', end], opacity: [1, 1, 1, 0] },
      { duration: SHARDS.flightMs, delay, easing: SHARDS.easing },
    );
    lifetime.after(delay + SHARDS.flightMs, () => shard.remove());
  }
}
