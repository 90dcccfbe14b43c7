// The lights, smoke and portals of a building. Each kind of anchor has its own recipe.
import { Color, type Mesh, Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { type BuildingAnchor, CAMERA_TILT } from '../shared';
import { type Air, addSmoke, type Emitter } from './air';

type Recipe = (air: Air, anchor: PlacedAnchor) => void;

interface PlacedAnchor extends BuildingAnchor {
  tone: Color;
  /** Model units become world units. */
  scale: number;
  /** A point near the anchor, by its distance in model units. */
  near(dx: number, dy: number, dz: number): Vector3;
}

const BRAZIER = 0xffa030;
const DUST = 0xd8c8a8;
const TONES = {
  lamp: new Color(0xff9a3c),
  ember: new Color(0xffb050),
  dust: new Color(0x9a90b0),
  spark: new Color(0xffa040),
};
/**
 * `height`, `ahead` and `size` are in model units and get multiplied by the mesh's scale; `nearer`
 * is a share of the resulting size.
 */
const LAMPLIGHT = { fromNight: 0.05, height: 0.25, ahead: 0.9, size: 3, nearer: 0.6, strength: 0.4 };
const PUFFS = 4;
const SATELLITES = 5;
const rainbow = new Color();
/**
 * Shared by all anchors, to spare a new vector per point: `near` overwrites it, so a result must
 * be used up before the next call.
 */
const point = new Vector3();

/**
 * Picks the recipes once and returns the function that runs them each frame. The scale is read
 * here and then kept, while `near` reads `matrixWorld` at each call; a later change of the mesh's
 * scale therefore moves the points but leaves their sizes alone.
 */
export function buildingEmitter(mesh: Mesh, anchors: readonly BuildingAnchor[]): Emitter {
  const placed = anchors.map((anchor): [Recipe, PlacedAnchor] => [
    recipeOf(anchor),
    {
      ...anchor,
      tone: new Color(anchor.color),
      scale: mesh.scale.x,
      near: (dx, dy, dz) =>
        point.set(anchor.x + dx, anchor.y + dy, anchor.z + dz).applyMatrix4(mesh.matrixWorld),
    },
  ]);
  return (air) => {
    lightFromIndoors(air, mesh);
    for (const [recipe, anchor] of placed) recipe(air, anchor);
  };
}

/** At night warm light falls out of the door and onto the ground before it. */
function lightFromIndoors({ glow, night, time }: Air, { position, scale }: Mesh): void {
  if (night < LAMPLIGHT.fromNight) return;
  const size = LAMPLIGHT.size * scale.x;
  const flicker = 0.94 + 0.06 * Math.sin(2.3 * time + position.x);
  // Towards the camera, or the ground before the door would cut the light off.
  const nearer = LAMPLIGHT.nearer * size;
  // The shift is split by the camera's tilt into a part up and a part forward. With a scale of 10
  // the light has size 30 and is moved by 18 in total.
  const height = LAMPLIGHT.height * scale.x + nearer * Math.cos(CAMERA_TILT);
  const z = position.z + LAMPLIGHT.ahead * scale.x + nearer * Math.sin(CAMERA_TILT);
  glow.add(position.x, height, z, TONES.lamp, size, LAMPLIGHT.strength * night * flicker);
}

/**
 * Smoke is told apart by its exact colour: the brazier's gives embers, the dust colour gives dust,
 * and any other colour a chimney. The remaining kinds map straight to a recipe.
 */
function recipeOf({ kind, color }: BuildingAnchor): Recipe {
  if (kind !== 'smoke') return { portal: portalLight, prism: prismLight, spin: orbitingLights }[kind];
  if (color === BRAZIER) return embers;
  return color === DUST ? dust : chimney;
}

function addGlow({ glow }: Air, { x, y, z }: Vector3, tone: Color, size: number, alpha: number): void {
  glow.add(x, y, z, tone, size, alpha);
}

function portalLight(air: Air, { near, tone, r, scale }: PlacedAnchor): void {
  addGlow(air, near(0, 0, 0.05), tone, 2.4 * r * scale, 0.28 + 0.06 * Math.sin(2 * air.time));
}

function prismLight(air: Air, { near, r, scale }: PlacedAnchor): void {
  // The hue goes once round in 12.5 units of time. `rainbow` can be reused because the pool copies
  // the colour's numbers.
  rainbow.setHSL((0.08 * air.time) % 1, 0.8, 0.65);
  addGlow(air, near(0, 0, 0), rainbow, 3.4 * r * scale, 0.42 + 0.14 * Math.sin(2.1 * air.time));
}

function orbitingLights(air: Air, { near, tone, r, scale }: PlacedAnchor): void {
  const { time } = air;
  const lift = 0.3 * r * Math.sin(1.7 * time);
  addGlow(air, near(0, lift, 0), tone, 4 * r * scale, 0.4 + 0.12 * Math.sin(2.4 * time));
  for (let index = 0; index < SATELLITES; index++) {
    // Five lights stand 72 degrees apart and turn together; they share `lift` with the middle
    // light, so the whole group bobs as one.
    const angle = (TAU * index) / SATELLITES + 1.3 * time;
    const at = near(1.6 * r * Math.cos(angle), lift, 1.6 * r * Math.sin(angle));
    addGlow(air, at, tone, 0.9 * r * scale, 0.85);
  }
}

function embers(air: Air, { near, r, scale }: PlacedAnchor): void {
  for (let index = 0; index < PUFFS; index++) {
    // The four ages are a quarter apart, at time 0 they are 0, 0.25, 0.5 and 0.75. The alpha is a
    // half sine of the age, so an ember is invisible when it jumps from the top back to the start.
    const age = (0.9 * air.time + index / PUFFS) % 1;
    const at = near(0.4 * r * Math.sin(6 * age + index), 0.25 * age, 0);
    addGlow(air, at, TONES.ember, r * (1.6 - age) * scale, 0.8 * Math.sin(Math.PI * age));
  }
}

function dust({ soft, time }: Air, { near, r, scale }: PlacedAnchor): void {
  for (let index = 0; index < PUFFS; index++) {
    const age = (0.35 * time + index / PUFFS) % 1;
    const { x, y, z } = near(0.4 * r * Math.sin(6 * age + index), 0.7 * age, 0);
    // Unlike embers, dust grows with age, from 1.5 to 4 times the radius, and goes to the soft
    // pool, where it covers instead of adding light.
    soft.add(x, y, z, TONES.dust, r * (1.5 + 2.5 * age) * scale, 0.35 * Math.sin(Math.PI * age));
  }
}

function chimney(air: Air, { near, x, z, r, scale }: PlacedAnchor): void {
  // Derived from the anchor's place, so that neighbouring chimneys do not puff in step, yet one
  // chimney keeps its rhythm from frame to frame.
  const phase = 10 * Math.abs(91 * x + 57 * z);
  const size = r * scale * (r > 0.07 ? 1.4 : 1);
  for (let index = 0; index < PUFFS; index++) {
    const age = (0.16 * air.time + index / PUFFS + phase) % 1;
    const sway = 0.9 * size * Math.sin(7 * age + 2.1 * index + phase);
    const at = near(0, 1.1 * age, 0);
    // Added after `near` has gone over to world units, so the smoke drifts towards +x whichever
    // way the building is turned. The square lets it rise straight at first and bend later.
    at.x += sway + 24 * age * age;
    at.z += 0.3 * sway;
    addSmoke(air, at, age, size * (3 + 6 * age), 0.4, 0.72);
  }
  for (let index = 0; index < 2; index++) {
    // Sparks come in spells: the sine exceeds 0.85 for about 18 percent of its period, so each of
    // the two has about 1.9 units of time in every 10.5.
    if (Math.sin(2 * (0.3 * air.time + 1.9 * index + phase)) <= 0.85) continue;
    const age = (0.55 * air.time + 0.5 * index + 0.37 * phase) % 1;
    const at = near(1.6 * r * Math.sin(11 * age + index), 0.7 * age, 0);
    addGlow(air, at, TONES.spark, Math.max(1.5, 0.8 * r * scale), 0.95 * (1 - age));
  }
}
