// A round head on eight soft arms.
import { swimming } from '../motion/performers';
import type { Creature, Tube } from '../sculpt/creature';
import { aim, DEGREE, step, type V2 } from '../sculpt/vector';

export interface SwimmerBuild {
  /** Height of the head's middle. */
  readonly height: number;
  /** Radius of an arm at its root. */
  readonly girth: number;
  /** The four left arms from front to back, each as [distance from the middle, height] from root to tip. */
  readonly arms: readonly (readonly V2[])[];
}

const HEADINGS = [27, 70, 114, 158];

export function swimmer(creature: Creature, { height, girth, arms }: SwimmerBuild, coat: string): Tube[] {
  creature.head = [0, height, 0];
  creature.bone('spine_01', 'root', [0, height - 1.2, 0]);
  creature.bone('neck', 'spine_01', [0, height - 1, 0]);
  creature.bone('head', 'neck', [0, height - 0.6, 0]);
  creature.ball('spine_01', [0, height - 0.95, 0], [0.8, 0.6, 0.8], coat);
  creature.performer = swimming(
    { height: height + 1, girth: 1, energy: 1 },
    HEADINGS.map((heading) => heading * DEGREE),
  );
  return arms.map((arm, index) => {
    const path = arm.map(([out, up]) => step([0, up, 0], aim(HEADINGS[index], 0), out));
    return creature.tube(
      `arm${index + 1}_L`,
      'spine_01',
      path,
      [girth, girth * 0.88, girth * 0.6, girth * 0.26],
      coat,
      {
        blend: 0.12,
      },
    );
  });
}
