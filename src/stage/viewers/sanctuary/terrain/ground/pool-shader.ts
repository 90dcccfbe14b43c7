// Pools of water, and of lava, void and ice where those lie instead.

export const POOL_GLSL = /* glsl */ `
struct Pool {
  vec3 color;
  float glow;
  float foam;
};

Pool elementPool(Pool pool, vec2 warped, float depth, float web, float sparkle) {
  if (uPattern == LAVA) {
    float crust = smoothstep(0.35, 0.7, sNoise(0.05 * warped + 0.12 * uTime) + 0.5 * sNoise(0.13 * warped - 0.1 * uTime));
    vec3 lava = mix(vec3(1.0, 0.62, 0.16), vec3(0.18, 0.06, 0.04), crust * (0.4 + 0.5 * (1.0 - depth)));
    return Pool(lava, 1.6 * (1.0 - crust), 0.0);
  }
  if (uPattern == VOID) {
    vec3 dark = mix(vec3(0.34, 0.24, 0.62), vec3(0.06, 0.04, 0.18), depth);
    return Pool(dark + 0.1 * web + sparkle * vec3(0.5, 0.9, 0.9), 0.5 * (1.0 - depth) + sparkle, 0.4 * pool.foam);
  }
  if (uPattern == ICE) {
    vec3 ice = mix(vec3(0.66, 0.88, 1.25), vec3(0.3, 0.58, 1.1), depth);
    float crack = 1.0 - smoothstep(0.0, 0.012, abs(sNoise(0.03 * warped) - 0.5));
    return Pool(mix(ice, vec3(1.0), 0.8 * crack), 0.0, 0.3 * pool.foam);
  }
  return pool;
}

// Returns how much of the ground the pool covers here.
float fillPools(inout Ground g, out float glow) {
  float filled = g.splat.a + 0.2 * (g.fine - 0.5);
  float wet = smoothstep(0.25, 0.6, filled);
  glow = 0.0;
  g.color = mix(g.color, 0.62 * g.color, 0.7 * smoothstep(0.0, 0.3, g.splat.a) * (1.0 - wet));
  if (wet <= 0.0) return wet;

  float depth = smoothstep(0.35, 0.95, filled);
  vec2 warped = g.at + 14.0 * vec2(sNoise(0.05 * g.at + 0.25 * uTime), sNoise(0.05 * g.at - 0.2 * uTime + 9.0));
  float swell = sin(dot(warped, vec2(0.07, 0.045)) + 1.3 * uTime + 7.0 * sNoise(0.03 * warped));
  float web = 0.6 * sNoise(0.11 * warped + 0.4 * uTime) + 0.5 * sNoise(0.19 * warped - 0.35 * uTime);
  web = g.detail * smoothstep(0.55, 0.85, web);
  vec2 cell = floor(0.33 * g.at);
  float sparkle = g.detail * step(0.986, sHash(cell)) * (0.5 + 0.5 * sin(4.0 * uTime + 40.0 * sHash(cell + 3.0)));

  vec3 shallow = mix(1.2 * uWater + vec3(0.1, 0.16, 0.1), uSand, 0.25);
  vec3 water = mix(shallow, uWater * vec3(0.32, 0.5, 0.78), depth * (1.0 - 0.4 * g.wild));
  water += 0.1 * web * (1.0 - depth) + 0.14 * smoothstep(0.82, 1.0, swell) + sparkle * vec3(1.0, 0.98, 0.9);
  float rim = smoothstep(0.0, 0.2, wet) * (1.0 - smoothstep(0.2, 0.52, wet));
  float foam = rim * (0.55 + 0.45 * sNoise(0.12 * warped + 0.3 * uTime));

  Pool pool = elementPool(Pool(water, 0.0, foam), warped, depth, web, sparkle);
  g.color = mix(g.color, mix(pool.color, vec3(1.0), 0.7 * pool.foam), wet);
  glow = pool.glow;
  return wet;
}`;
