// Cuts the rim away along the line of sight to fighters that it would hide.
import { Vector3, Vector4 } from 'three';
import { type ArenaFighter, WATCHED_FIGHTERS } from '../site';
import { type CliffTerrain, insetDistance, segmentClearance } from './cliffs';

/**
 * Sizes both the uniform's array and the shader's, which have to agree.
 */
const CUTS = 3;
const SIGHT = {
  nearEdge: 220,
  everyFrames: 3,
  height: 36,
  samples: 20,
  leastClearance: 30,
  radius: 120,
  fighterRadius: 22,
};

export type RimUniforms = ReturnType<typeof makeRimUniforms>;

export function makeRimUniforms() {
  return {
    uTime: { value: 0 },
    uCam: { value: new Vector3(0, 1e5, 0) },
    /** Centre and radius of each cut; radius 0 is none. */
    uCut: { value: Array.from({ length: CUTS }, () => new Vector4(0, 0, 0, 0)) },
  };
}

/**
 * `share` runs from 0 at the camera to 1 at the fighter; stopping at 0.985 leaves the land at and
 * behind the fighter whole. With a radius of 153, everything within 61 of the line goes, and the
 * rest returns gradually up to 153. `rimDrop` turns that into a per-pixel pattern, so the material
 * needs no blending.
 */
export const RIM_CUT_GLSL = /* glsl */ `
uniform vec3 uCam;
uniform vec4 uCut[${CUTS}];

float rimCut(vec3 p) {
  float kept = 1.0;
  for (int i = 0; i < ${CUTS}; i++) {
    if (uCut[i].w <= 0.0) continue;
    vec3 sight = uCut[i].xyz - uCam;
    float share = dot(p - uCam, sight) / dot(sight, sight);
    float away = distance(p, uCam + sight * max(share, 0.0));
    if (share < 0.985) kept = min(kept, smoothstep(0.4 * uCut[i].w, uCut[i].w, away));
  }
  return kept;
}
bool rimDrop(vec3 p) {
  float kept = rimCut(p);
  return kept < 1.0 && kept <= fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
}`;

export class RimSeeThrough {
  private frame = 0;
  /**
   * Reused for each fighter, so its value only holds during one clearance measurement.
   */
  private readonly chest = new Vector3();

  constructor(
    private readonly uniforms: RimUniforms,
    private readonly cliff: CliffTerrain,
  ) {}

  update(clock: number, camera: Vector3 | undefined, fighters: readonly ArenaFighter[]): void {
    this.uniforms.uTime.value = clock;
    // Without a camera the time still advances, but the cuts stay as they were.
    if (!camera) return;
    this.uniforms.uCam.value.copy(camera);
    // The first call measures, then each third one; the camera above is refreshed on the calls
    // between as well.
    if (this.frame++ % SIGHT.everyFrames !== 0) return;

    const blocked = this.blockedFighters(camera, fighters);
    // Writes all slots, so those beyond the end of the list are switched off and no old cut
    // lingers. Hidden fighters beyond the third get none.
    this.uniforms.uCut.value.forEach((cut, slot) => {
      const fighter = blocked.at(slot)?.fighter;
      if (fighter)
        cut.set(fighter.x, SIGHT.height, fighter.y, SIGHT.radius + 1.5 * (fighter.r ?? SIGHT.fighterRadius));
      else cut.w = 0;
    });
  }

  /** The most hidden first. */
  private blockedFighters(camera: Vector3, fighters: readonly ArenaFighter[]) {
    const blocked: { fighter: ArenaFighter; clearance: number }[] = [];
    for (let index = 0; index < Math.min(fighters.length, WATCHED_FIGHTERS); index++) {
      const fighter = fighters[index];
      // Far from the edges the sight line is not measured, which saves 19 terrain samples per
      // fighter.
      if (!fighter.alive || insetDistance(this.cliff.eff, fighter.x, fighter.y) > SIGHT.nearEdge) continue;
      const clearance = segmentClearance(
        this.cliff,
        camera,
        this.chest.set(fighter.x, SIGHT.height, fighter.y),
        SIGHT.samples,
      );
      // A negative clearance means that the line runs through the land. A line that never passes
      // over the rim gives 1e9 and is left out.
      if (clearance < SIGHT.leastClearance) blocked.push({ fighter, clearance });
    }
    return blocked.sort((a, b) => a.clearance - b.clearance);
  }
}
