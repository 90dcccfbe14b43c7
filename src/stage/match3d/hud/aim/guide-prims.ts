// Picks the rule for an attack and draws it: its mechanic's, else its shape's, else a plain arrow.
import { own } from '../../../../game/core/own';
import { type GuideContext, type GuidePrim, GuideSketch } from './guide-sketch';
import { MECHANIC_GUIDES } from './mechanic-guides';
import { plainArrow, SHAPE_GUIDES } from './shape-guides';

export function guidePrims(shape: string, context: GuideContext): GuidePrim[] {
  const { mechanic, starP = {} } = context.attack;
  const rule = mechanic ? own(MECHANIC_GUIDES, mechanic) : own(SHAPE_GUIDES, shape);
  const sketch = new GuideSketch(context);
  if (rule) rule(sketch, starP);
  else plainArrow(sketch);
  return sketch.prims;
}
