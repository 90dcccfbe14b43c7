// What a region's card shows beyond its arena: more of the skyline, paler with distance, on both sides of the landmark.
import { Group, Mesh, PointLight } from 'three';
import { TAU } from '../../../src/game/core/numbers';
import { randomStream } from '../../../src/game/core/rng';
import type { DuelState } from '../../../src/game/sim';
import type { SceneryLook } from '../../../src/stage/match3d/looks';
import { formationMaterial } from '../../../src/stage/match3d/scenery/formation-material';
import { adorn } from '../../../src/stage/match3d/scenery/stonework/ornaments';
import { packParts } from '../../../src/stage/match3d/scenery/stonework/packing';
import { Workbench } from '../../../src/stage/match3d/scenery/stonework/workbench';

const SEED = 11;
const BASE = 20;
/** Rows behind the landmark: how far behind the wall, how far aside the first piece stands, the gap to the next. */
const ROWS = [
  { behind: 820, aside: 330, gap: 230, scale: 1.7 },
  { behind: 1500, aside: 110, gap: 250, scale: 2.3 },
  { behind: 2300, aside: 90, gap: 260, scale: 3 },
] as const;
const EACH_SIDE = 4;
/** Before the landmark, whose face looks away from the sun. */
const LAMP = { colour: 0xfff0d8, behind: 60, height: 360, intensity: 1.3, reach: 1000 };

export function dressForCard({ W }: DuelState, scenery: SceneryLook): Group {
  const bench = new Workbench(randomStream(SEED), false, scenery);
  for (const { behind, aside, gap, scale } of ROWS) {
    for (let piece = 0; piece < 2 * EACH_SIDE; piece++) {
      const out = aside + gap * (piece >> 1) + bench.plusMinus(0.25 * gap);
      const at = { x: W / 2 + (piece % 2 ? out : -out), y: -behind - bench.between(0, 160) };
      const size = scale * bench.between(0.8, 1.15);
      adorn(bench, bench.pick(scenery.skyline), { at, base: BASE, scale: size, yaw: bench.between(0, TAU) });
    }
  }
  const skyline = new Mesh(packParts(bench.parts, 0).geo, formationMaterial(scenery.stone, { value: 0 }));
  skyline.castShadow = true;
  const lamp = new PointLight(LAMP.colour, LAMP.intensity, LAMP.reach, 0);
  lamp.position.set(W / 2, LAMP.height, -LAMP.behind);
  return new Group().add(skyline, lamp);
}
