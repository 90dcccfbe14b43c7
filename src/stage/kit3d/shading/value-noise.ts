// Shader source of a 3D hash, value noise and its three-octave sum.

export const VNOISE_GLSL = /* glsl */ `
float hash3(vec3 p) {
  vec3 q = fract(p * 0.3183099 + 0.1) * 17.0;
  return fract(q.x * q.y * q.z * (q.x + q.y + q.z));
}
float vnoise(vec3 p) {
  vec3 cell = floor(p);
  vec3 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  vec2 o = vec2(0.0, 1.0);
  vec4 left = vec4(hash3(cell), hash3(cell + o.xyx), hash3(cell + o.xxy), hash3(cell + o.xyy));
  vec4 right = vec4(hash3(cell + o.yxx), hash3(cell + o.yyx), hash3(cell + o.yxy), hash3(cell + o.yyy));
  vec4 along = mix(left, right, f.x);
  return mix(mix(along.x, along.y, f.y), mix(along.z, along.w, f.y), f.z);
}
float fbm3(vec3 p) {
  return 0.55 * vnoise(p) + 0.28 * vnoise(2.07 * p) + 0.17 * vnoise(4.3 * p);
}`;
