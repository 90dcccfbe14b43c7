// What a recipe draws with while one super plays: three layers, particles and timed work.
import { urlSwitch } from '../../../base/platform/address';
import type { Lifetime } from '../../../base/platform/lifetime';
import { attempt } from '../../../game/core/report';
import {
  type Blend,
  FRAMES,
  freeSprite,
  freeVectors,
  type LayerName,
  type LayerSet,
  newRibbon,
  type OwnedRibbon,
  particleSystem,
  type Shimmer,
  shimmer,
  strokeSet,
  takeShape,
  takeSprite,
  takeVectors,
  type VectorLayer,
} from '../engine';
import type { SuperContext } from './types';

const PARTICLES = { most: 90, least: 20 };
const USUAL_STEP = 0.016;

type ContextSettings = Pick<SuperContext, 'kit' | 'reach' | 'aim' | 'from' | 'random' | 'decal'> & {
  layers: LayerSet;
  lifetime: Lifetime;
  /** The creature stays visible within the effect, so a sprite may not lie over the mask. */
  isHollow: boolean;
};

export interface SuperScene {
  context: SuperContext;
  /** Leaves the particles what the sprites and ribbons have not used up. */
  limitParticles(): void;
  /** Drops timed work from before the effect's start. */
  skipTo(time: number): void;
  /** Does what has come due, then `pose`, then moves everything that follows by itself. */
  step(time: number, dt: number, pose: () => void): void;
}

export function newScene(settings: ContextSettings): SuperScene {
  const { aim, layers, lifetime, isHollow, random } = settings;
  const cosAim = Math.cos(aim);
  const sinAim = Math.sin(aim);
  const particles = particleSystem(layers, PARTICLES.most, random);
  lifetime.add(() => particles.clear());
  const ribbons: OwnedRibbon[] = [];
  const vectorLayers: VectorLayer[] = [];
  let timed: { time: number; work: () => void }[] = [];
  let sprites = 0;
  let currentStep = 0;

  const context: SuperContext = {
    kit: settings.kit,
    reach: settings.reach,
    aim,
    cosAim,
    sinAim,
    from: settings.from,
    random,
    decal: settings.decal,
    emit: particles.emit,
    stream: particles.stream,
    along: (forward, side = 0) => ({
      x: cosAim * forward - sinAim * side,
      y: sinAim * forward + cosAim * side,
    }),
    at: (time, work) => void timed.push({ time, work }),
    sprite(frame, layer = 'add') {
      sprites++;
      const parent = layers[isHollow && layer === 'top' ? 'add' : layer];
      const sprite = takeSprite(frame, parent, layer === 'normal' ? 'normal' : FRAMES[frame][2]);
      sprite.alpha = 0;
      lifetime.add(() => freeSprite(sprite));
      return sprite;
    },
    shape(kind, layer = 'add') {
      const sprite = takeShape(kind, layers[layer], blendOf(layer));
      sprite.alpha = 0;
      lifetime.add(() => freeSprite(sprite));
      return sprite;
    },
    ribbon(frame, points, width, layer = 'add') {
      const blend = layer === 'normal' ? 'normal' : FRAMES[frame][2];
      const owned = newRibbon(layers[layer], frame, points, width, blend);
      ribbons.push(owned);
      lifetime.add(() => owned.destroy());
      return owned.ribbon;
    },
    strokes(layer = 'add') {
      const strokes = strokeSet(layers[layer], blendOf(layer));
      lifetime.add(() => strokes.destroy());
      return strokes;
    },
    vectors(layer = 'add') {
      const vectors = takeVectors(layers[layer], blendOf(layer));
      vectorLayers.push(vectors);
      lifetime.add(() => freeVectors(vectors));
      return vectors;
    },
    shimmer(strength) {
      let air: Shimmer | undefined;
      // Some old graphics drivers refuse the filter, or draw it badly: the address can switch it off. The
      // super does without it.
      if (urlSwitch('vfxnofilter') === null)
        attempt('fx2d.shimmer', () => {
          air = shimmer(layers.add, strength);
        });
      lifetime.add(() => air?.destroy());
      return (amount) => air?.update(currentStep || USUAL_STEP, amount);
    },
  };

  return {
    context,
    limitParticles() {
      particles.budget = Math.max(PARTICLES.least, PARTICLES.most - sprites - ribbons.length);
    },
    skipTo(start) {
      timed = timed.filter(({ time }) => time >= start);
    },
    step(time, dt, pose) {
      currentStep = dt;
      const due = timed.filter((event) => event.time <= time);
      timed = timed.filter((event) => event.time > time);
      for (const { work } of due) work();
      pose();
      for (const { update } of ribbons) update();
      for (const vectors of vectorLayers) vectors.finish();
      particles.update(dt);
    },
  };
}

function blendOf(layer: LayerName): Blend {
  return layer === 'normal' ? 'normal' : 'add';
}
