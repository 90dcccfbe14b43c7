// What the supers of nature, earth and shadow share: edged art, and their leaves, rocks and wisps.
import {
  type ColourRamp,
  type EmitterDef,
  FADING,
  FILL_MAX,
  type FrameName,
  type Point,
  type Ribbon,
  type Sprite,
  SUPER_KITS,
  type SuperContext,
  shade,
  smokeDef,
  WHITE,
} from './parts';

/** Dark edges that hold bright art on bright ground. */
export const EDGES = { nature: 0x123a08, earth: 0x2a1406, shadow: 0x1a0430 } as const;

/**
 * Changes name a subset of the fields. Each builder below spreads them last, so a field given here
 * replaces the default as a whole: a new `alpha` list is not merged with the old one.
 */
type Changes = Partial<EmitterDef>;

interface EdgedSprite {
  sprite: Sprite;
  /** To be called once the sprite is posed. */
  edge(): void;
}

/** A sprite over a dark copy of itself. */
export function edgedSprite(
  context: SuperContext,
  frame: FrameName,
  tint: number,
  alphaFactor: number,
): EdgedSprite {
  const under = context.sprite(frame, 'normal');
  const sprite = context.sprite(frame);
  // Shades the copy from the sprite as it stands at the moment of the call. A super that moves the
  // sprite has to call `edge` again after each new pose, or the dark copy stays behind at the
  // earlier one.
  return { sprite, edge: () => shade(under, sprite, tint, alphaFactor) };
}

interface EdgedRibbon {
  light: Ribbon;
  dark: Ribbon;
  /** Moves a point of both. */
  move(index: number, at: Readonly<Point>): void;
}

/** A streak over a dark, wider one. */
export function edgedRibbon(context: SuperContext, points: number, tint: number): EdgedRibbon {
  // The dark streak is 10 wider than the light one, and that difference is what shows as its rim.
  // Both need the same number of points, since `move` uses one index for the two.
  const dark = context.ribbon('nes_streak', points, 40, 'normal');
  const light = context.ribbon('nes_streak', points, 30);
  dark.view.tint = tint;
  return {
    light,
    dark,
    // Both streaks get the same coordinates, which keeps the light one centred in the dark one.
    // The index has to stay below `points`.
    move(index, { x, y }) {
      light.move(index, x, y);
      dark.move(index, x, y);
    },
  };
}

/** The same context with another origin, for what happens away from the caster. */
export function contextAt(context: SuperContext, origin: Readonly<Point>): SuperContext {
  // The origin is read once, so changing the point object later does not move this context.
  const { x: originX, y: originY } = origin;
  return {
    ...context,
    // The origin is just the sprite's starting position. Code that sets the position afterwards
    // replaces it, and then has to add the origin itself.
    sprite(frame, layer) {
      const sprite = context.sprite(frame, layer);
      sprite.position.set(originX, originY);
      return sprite;
    },
    // Offsets are added to the origin: with an origin of (100, 20), emitting at (0, -10) comes out
    // at (100, 10). What is not overridden here, such as `ribbon`, `along` and `at`, passes
    // through and still counts from the caster.
    emit: (def, x, y, ...rest) => context.emit(def, originX + x, originY + y, ...rest),
    stream: (def, x, y, ...rest) => context.stream(def, originX + x, originY + y, ...rest),
    decal: (frame, x, y, ...rest) => context.decal(frame, originX + x, originY + y, ...rest),
  };
}

/**
 * The `alpha` and `scale` lists read as pairs of life share and value. A leaf fades in over the
 * first 8% of its life, is still at 0.9 after 75%, and then vanishes.
 */
export function leafDef(changes?: Changes): EmitterDef {
  return {
    frames: ['nat_leaf', 'nat_leaf2'],
    life: [0.6, 1],
    speed: [120, 240],
    drag: 1.8,
    lift: 30,
    gravity: 70,
    spin: [-7, 7],
    size: [16, 24],
    alpha: [0, 0, 0.08, 1, 0.75, 0.9, 1, 0],
    scale: [0, 0.6, 0.2, 1, 1, 0.8],
    layer: 'normal',
    ...changes,
  };
}

export function pollenDef(changes?: Changes): EmitterDef {
  return {
    frames: 'glow',
    life: [0.5, 0.9],
    speed: [15, 60],
    lift: 34,
    size: [7, 13],
    colours: [WHITE, 0xf4ff8a, 0x9ae040],
    alpha: [0, 0, 0.2, 1, 1, 0],
    scale: [0, 0.4, 0.3, 1.1, 1, 0.3],
    ...changes,
  };
}

/**
 * Rocks start at full alpha, unlike the leaves and pollen that fade in, and stay solid for 80% of
 * their life.
 */
export function rockDef(changes?: Changes): EmitterDef {
  return {
    frames: ['ear_shard', 'ear_shard2'],
    life: [0.5, 0.8],
    speed: [120, 260],
    lift: 170,
    gravity: 680,
    drag: 0.4,
    spin: [-10, 10],
    size: [13, 22],
    alpha: [0, 1, 0.8, 1, 1, 0],
    layer: 'normal',
    ...changes,
  };
}

/**
 * Builds on the shared smoke of the earth kit. The caller's changes come after the dust values, so
 * they win over both. Alpha peaks at 0.3, which keeps the big puffs thin.
 */
export function dustDef(changes?: Changes): EmitterDef {
  return smokeDef(SUPER_KITS.earth, {
    frames: 'ear_dust',
    size: [56, 84],
    lift: 22,
    speed: [30, 80],
    colours: [WHITE, 0xe8d0a8],
    alpha: [0, 0, 0.15, 0.3, 1, 0],
    ...changes,
  });
}

export function wispDef(changes?: Changes): EmitterDef {
  return {
    frames: 'sha_wisp',
    life: [0.7, 1.1],
    speed: [10, 40],
    lift: 46,
    drag: 0.6,
    spin: [-1.5, 1.5],
    size: [24, 36],
    colours: [WHITE, 0xe6a8ff, 0xa040f0],
    alpha: [0, 0, 0.2, 0.95, 1, 0],
    scale: [0, 0.5, 0.3, 1, 1, 0.7],
    ...changes,
  };
}

export function voidShardDef(changes?: Changes): EmitterDef {
  return {
    frames: 'sha_shard',
    life: [0.3, 0.55],
    speed: [200, 360],
    drag: 3,
    aligned: true,
    stretch: 0.004,
    size: [14, 22],
    colours: [WHITE, 0xe080ff, 0x8a30e0],
    alpha: FADING,
    ...changes,
  };
}

/** A cloud that rolls along the aim. */
export function poisonCloud(colours: ColourRamp, changes?: Changes): EmitterDef {
  // The cloud has no direction of its own: the caller passes the aim as the angle to `emit`, and
  // `spread` fans the puffs around it. `colours` is a required argument, but a `colours` field in
  // the changes would still replace it.
  return {
    frames: ['smoke_a', 'smoke_b', 'smoke_c'],
    life: [0.9, 1.3],
    speed: [140, 240],
    spread: 1.1,
    startRadius: [30, 60],
    drag: 1.4,
    lift: 8,
    spin: [-0.8, 0.8],
    size: [56, 84],
    colours,
    alpha: [0, 0, 0.2, 0.3, 1, 0],
    scale: [0, 0.4, 0.4, 1, 1, 1.4],
    alphaMax: FILL_MAX,
    layer: 'normal',
    ...changes,
  };
}
