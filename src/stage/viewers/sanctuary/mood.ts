// The light of the player's own hour: warm at dusk, blue and full of lamps at night.
import { Color, type WebGLRenderer } from 'three';
import { clamp01, lerp, smoothstep } from '../../../game/core/numbers';
import type { LightRig } from '../../kit3d/still-light';
import type { ViewUniforms } from './shared';

/** Both from 0 to 1. */
interface Mood {
  night: number;
  dusk: number;
}

export const DAYLIGHT = { key: 3.9, hemi: 0.74, fill: 0.45 };

const KEY = { day: new Color(0xffe2b8), dusk: new Color(0xffa860), night: new Color(0x9ab0ff) };
const SKY = { day: new Color(0xcfe4ff), dusk: new Color(0xffd0a8), night: new Color(0x40508a) };
const GROUND = { day: new Color(0x86704a), night: new Color(0x24203a) };
const CLOUDS = { day: new Color(0xffffff), dusk: new Color(0xffd8b8), night: new Color(0x5a6aa0) };
const GLOW = { day: 1.5, dusk: 0.8, night: 2.2 };

/**
 * Night rises from 18.5 to 20.5 and falls from 5 to 7, hence the two branches at noon. Dusk peaks
 * at 1 around 18 and is weaker in the morning: hour 6 gives 0.7 * 0.727, about 0.509.
 */
export function moodAt(hour: number): Mood {
  // The second modulo brings negative hours into range: -1 becomes 23.
  const time = ((hour % 24) + 24) % 24;
  const hump = (from: number, to: number) => Math.max(0, Math.sin(Math.PI * smoothstep(from, to, time)));
  return {
    night: time >= 12 ? smoothstep(18.5, 20.5, time) : 1 - smoothstep(5, 7, time),
    dusk: clamp01(hump(16, 20) + 0.7 * hump(5, 8)),
  };
}

export function applyMood(
  { night, dusk }: Mood,
  { key, hemi, fill }: LightRig,
  renderer: Pick<WebGLRenderer, 'toneMappingExposure'>,
  exposure: number,
  uniforms: ViewUniforms,
): void {
  // Takes dusk's colour back as night comes: at hour 6 it is 0.509 * 0.5, about 0.25.
  const evening = dusk * (1 - night);
  // Night is blended in last, so at night 1 the colour is wholly the night's, whatever dusk left.
  key.color
    .copy(KEY.day)
    .lerp(KEY.dusk, 0.85 * evening)
    .lerp(KEY.night, night);
  // The factors multiply: hour 18 gives 3.9 * 0.8 = 3.12, full night 3.9 * 0.32 = 1.248.
  key.intensity = DAYLIGHT.key * (1 - 0.2 * dusk) * (1 - 0.68 * night);
  hemi.color
    .copy(SKY.day)
    .lerp(SKY.dusk, 0.5 * evening)
    .lerp(SKY.night, night);
  hemi.groundColor.copy(GROUND.day).lerp(GROUND.night, night);
  hemi.intensity = DAYLIGHT.hemi * (1 - 0.25 * night);
  fill.intensity = DAYLIGHT.fill * (1 - 0.5 * night);
  renderer.toneMappingExposure = exposure * lerp(1, 0.82, night);
  // Lamps gain from both: 1.5 by day, 2.3 at full dusk, 3.7 at night.
  uniforms.uGlowK.value = GLOW.day + GLOW.dusk * dusk + GLOW.night * night;
  uniforms.uNight.value = night;
  uniforms.uTint.value
    .copy(CLOUDS.day)
    .lerp(CLOUDS.night, night)
    .lerp(CLOUDS.dusk, 0.4 * evening);
}
