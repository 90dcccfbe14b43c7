// Everything a species file may use, from one place.
export * from './anatomy/biped';
export * from './anatomy/body';
export * from './anatomy/builds';
export * from './anatomy/extra-head';
export * from './anatomy/eyes';
export * from './anatomy/fur';
export * from './anatomy/head';
export * from './anatomy/mouths';
export * from './anatomy/quadruped';
export * from './anatomy/serpent';
export * from './anatomy/swimmer';
export * from './anatomy/tails';
export * from './anatomy/wings';
export type { Bearing } from './motion/moment';
export * from './ornament/arrangements';
export * from './ornament/horns';
export type { Sprig } from './ornament/sprigs';
export * from './ornament/trinkets';
export type { Creature, Design, Spot } from './sculpt/creature';
export * from './sculpt/masks';
export * from './sculpt/outlines';
export { hoop, plate, turned } from './sculpt/pieces';
export {
  add,
  aim,
  along,
  BACKWARD,
  DOWN,
  FORWARD,
  mix,
  rotate,
  SIDEWAYS,
  spread,
  UP,
  type V2,
  type V3,
} from './sculpt/vector';
