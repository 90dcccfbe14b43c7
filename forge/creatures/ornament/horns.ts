// Horns and antlers that follow a way of their own.
import { lerp } from '../../../src/game/core/numbers';
import type { Tint } from '../sculpt/color';
import type { Creature, Spot } from '../sculpt/creature';
import { type SweepOptions, sweep } from '../sculpt/pieces';
import { add, along, scale, spread, step, tangent, type V3 } from '../sculpt/vector';

export interface HornOptions extends Pick<SweepOptions, 'tip' | 'glow' | 'facets' | 'thick' | 'face'> {
  /** Points from the root, before `size`. */
  readonly way: readonly V3[];
  readonly size?: number;
  readonly radius: number;
  readonly color: Tint;
  /** Number of ridges around it. */
  readonly ridges?: number;
  /** Share of the radius that is left just before the end; 0 is a point. */
  readonly blunt?: number;
}

export interface AntlerOptions extends HornOptions {
  /** Where on the beam each tine grows, and where its tip lies from there. */
  readonly tines: readonly (readonly [t: number, tip: V3])[];
}

/** Returns its tip. */
export function horn(creature: Creature, spot: Spot, options: HornOptions): Spot {
  const path = hornPath(spot, options);
  const { ridges = 0, blunt = 0 } = options;
  const width = (share: number): number =>
    share >= 1
      ? 0
      : options.radius *
        lerp(1, blunt, share ** 1.7) *
        (1 + (ridges ? 0.06 * Math.cos(share * ridges * Math.PI * 2) : 0));
  creature.attach(
    spot,
    sweep({
      ...options,
      path,
      width,
      rows: Math.max(ridges * 4, path.length * 3),
      sides: options.facets ? 4 : 8,
    }),
  );
  return { ...spot, at: along(path, 0.97), out: tangent(path, 0.95) };
}

/** Returns the tips of the beam and of all tines. */
export function antler(creature: Creature, spot: Spot, options: AntlerOptions): Spot[] {
  const beam = hornPath(spot, options);
  const tines = options.tines.map(([share, tip]) => {
    const way: V3[] = [[tip[0] * 0.62, tip[1] * 0.38, tip[2] * 0.62], tip];
    return horn(
      creature,
      { ...spot, at: along(beam, share), out: [0, 0, 0] },
      { ...options, way, radius: options.radius * lerp(0.85, 0.55, share) },
    );
  });
  return [horn(creature, spot, options), ...tines];
}

/** The way of a ram's horn: up, back, down and forward again, drifting outwards. */
export function spiral(turns: number, drift = 0.9): V3[] {
  return spread(Math.ceil(turns * 7), 0.12, 1).map((share) => {
    const angle = share * turns * Math.PI * 2;
    const radius = lerp(0.72, 0.34, share);
    return [share * drift, Math.sin(angle + 0.5) * radius - 0.3, Math.cos(angle + 0.5) * radius - 0.55];
  });
}

function hornPath(spot: Spot, { way, size = 1, radius }: HornOptions): V3[] {
  return [step(spot.at, spot.out, -radius), ...way.map((point) => add(spot.at, scale(point, size)))];
}
