// A whole further head, sculpted on a bench of its own and set on as one piece.
import type { Stage } from '../../../src/game/rules/creatures';
import { bakeSkin } from '../bake/skin';
import { Creature, type Design, type Spot } from '../sculpt/creature';
import { join, reshape } from '../sculpt/mesh';
import { rotate, step, UP, ZERO } from '../sculpt/vector';

export interface ExtraHeadOptions {
  readonly stage: Stage;
  readonly size: number;
  readonly heading: number;
}

export function extraHead(
  creature: Creature,
  spot: Spot,
  { stage, size, heading }: ExtraHeadOptions,
  design: Design,
): void {
  const bench = new Creature(stage);
  // The head bone lies at the origin, so the design is sculpted around zero and can be turned and
  // scaled about the spot below.
  bench.bone('head', 'root', ZERO);
  design(bench);
  // Must follow the design, which fills the bench. Skin, pieces and fine features become one mesh.
  const head = join([bakeSkin(bench), ...bench.pieces, ...bench.features.fine]);
  // Uniform scaling leaves directions alone, so normals are only turned.
  creature.attach(
    spot,
    reshape(head, ({ at, normal }) => ({
      at: step(spot.at, rotate(at, UP, heading), size),
      normal: rotate(normal, UP, heading),
    })),
  );
}
