// Picks the rule for an attack and draws it: its mechanic's, else its shape's, else a plain arrow.
import { own } from '../../../../game/core/own';
import { PROJ_SHAPES } from '../../../../game/rules/creatures';
import { type BasicAim, basicAim, type Fighter } from '../../../../game/sim';
import { type GuideContext, type GuidePrim, GuideSketch } from './guide-sketch';
import { MECHANIC_GUIDES } from './mechanic-guides';
import { plainArrow, SHAPE_GUIDES } from './shape-guides';

export interface GuidedAttack {
  shape: string;
  aim: Partial<BasicAim>;
}

export function guidedAttack({ sp, projShape, range }: Fighter): GuidedAttack {
  // The species table wins over the fighter's own shape, and an empty shape becomes a bolt.
  // Without aim data only the range is known, and the sketch fills in its usual speed.
  return { shape: own(PROJ_SHAPES, sp) ?? (projShape || 'bolt'), aim: basicAim(sp, true) ?? { range } };
}

export function guidePrims(shape: string, context: GuideContext): GuidePrim[] {
  return sketchGuide(shape, context).prims;
}

export function sketchGuide(shape: string, context: GuideContext): GuideSketch {
  const { mechanic, starP = {} } = context.attack;
  // A mechanic without a rule gets the plain arrow; its shape is not consulted.
  const rule = mechanic ? own(MECHANIC_GUIDES, mechanic) : own(SHAPE_GUIDES, shape);
  const sketch = new GuideSketch(context);
  // Rules draw into the sketch and their return value is dropped. The empty default for the tuning
  // lets their own fallbacks apply.
  if (rule) rule(sketch, starP);
  else plainArrow(sketch);
  return sketch;
}
