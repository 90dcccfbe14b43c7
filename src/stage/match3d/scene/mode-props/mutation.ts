// Mutation: the ground glows under every prop, spores drift off them, and each wave makes all of it flare.
import { Color } from 'three';
import { pickOne } from '../../../kit3d/geometry';
import { GlowSet } from '../../scenery/sprites';
import { PROP_KINDS } from '../props/obstacle-art';
import { pulseGlows } from './glow-pulse';
import type { ModeDressing } from './prop-yard';

const GLOW_COLORS = [0xa070ff, 0x4ff2d6];
const CLUTTER = ['clutter_crystal', 'clutter_void', 'clutter_moss'];
const SPORES_PER_SECOND = 3;
const FLARE_DECAY = 0.8;

export const dressMutation: ModeDressing = (yard) => {
  yard.scatter({ names: CLUTTER, count: 10, area: yard.inset(80), tint: 0xc8b8ff });
  const props = yard.site.state.arena.obstacles.filter((obstacle) => PROP_KINDS.has(obstacle.kind));
  // Leaves the clutter without motion, and guarantees that the random pick in the update has
  // something to choose from.
  if (props.length === 0) return undefined;
  // Pools scale with their prop, take the two colours in turn and start at different phases, so
  // they don't beat together.
  const pools = props.map(({ x, y, r }, index) => ({
    x,
    y,
    z: 1.4,
    w: 5.2 * r,
    color: new Color(GLOW_COLORS[index % 2]),
    phase: 1.3 * (index + 1),
  }));
  const glows = new GlowSet(yard.site, pools, { opacity: 0.4, lying: true });
  yard.group.add(glows.mesh);

  let flare = 0;
  return {
    update(dt, clock) {
      // Falls in a straight line, so a full flare is over after 1.25 s.
      flare = Math.max(0, flare - FLARE_DECAY * dt);
      pulseGlows(glows, 0.38, clock, flare);
      // One roll for the whole arena, not one per prop: more props spread the spores thinner
      // without adding any.
      if (Math.random() >= SPORES_PER_SECOND * dt) return;
      const { x, y, r } = pickOne(Math.random, props);
      yard.motes.burst('spore', x, y, 20, 1, r);
    },
    onWave() {
      // Set rather than added, so waves in quick succession never push it above 1.
      flare = 1;
      for (const { x, y, r } of props) yard.motes.burst('spore', x, y, 20, 3, r);
    },
  };
};
