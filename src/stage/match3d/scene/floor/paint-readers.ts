// Ways to read a floor's picture, one texel of which covers several pixels of a phone.

/** As it is. */
const PLAIN = 'vec3 paintAt(vec2 uv) { return texture2D(uPaint, uv).rgb; }';

/** Along a cubic curve (Catmull-Rom, without its corners) the painted edges stay crisp and get no steps. The level of
 * detail is worked out once for all five looks: left to the card, each would be several. */
const CUBIC = /* glsl */ `
vec3 paintAt(vec2 uv) {
  vec2 size = vec2(textureSize(uPaint, 0));
  vec2 at = uv * size;
  vec2 texelsInPixel = fwidth(at);
  float level = max(log2(max(texelsInPixel.x, texelsInPixel.y)), 0.0);
  vec2 centre = floor(at - 0.5) + 0.5;
  vec2 f = at - centre;
  vec2 before = f * (-0.5 + f * (1.0 - 0.5 * f));
  vec2 after = f * f * (-0.5 + 0.5 * f);
  vec2 between = 1.0 - before - after;
  vec2 next = f * (0.5 + f * (2.0 - 1.5 * f));
  vec2 low = (centre - 1.0) / size, middle = (centre + next / between) / size, high = (centre + 2.0) / size;
  vec4 sum = vec4(textureLod(uPaint, middle, level).rgb, 1.0) * between.x * between.y;
  sum += vec4(textureLod(uPaint, vec2(low.x, middle.y), level).rgb, 1.0) * before.x * between.y;
  sum += vec4(textureLod(uPaint, vec2(high.x, middle.y), level).rgb, 1.0) * after.x * between.y;
  sum += vec4(textureLod(uPaint, vec2(middle.x, low.y), level).rgb, 1.0) * between.x * before.y;
  sum += vec4(textureLod(uPaint, vec2(middle.x, high.y), level).rgb, 1.0) * between.x * after.y;
  return max(sum.rgb / sum.a, 0.0);
}`;

/** Snow and ice have few edges and nothing that hides a blurry one, so seen from near their edges are drawn anew, as sharp
 * as the screen: a smooth curve (a cubic spline) through the picture says which way an edge runs and where its middle is,
 * and each side takes the colour that lies beyond the blur. */
const REDRAWN = /* glsl */ `
const float REACH = 1.4; // texels from the middle of an edge to a side's own colour
const float GENTLE = 0.015; // a slope, in light for each texel, that is shading and no edge

float lightOf(vec3 colour) { return dot(colour, vec3(0.3, 0.6, 0.1)); }
vec3 texelsAt(vec2 uv) { return textureLod(uPaint, uv, 0.0).rgb; }

vec3 paintAt(vec2 uv) {
  vec3 plain = texture2D(uPaint, uv).rgb;
  vec2 size = vec2(textureSize(uPaint, 0));
  vec2 at = uv * size - 0.5;
  float texelsInPixel = length(fwidth(at));
  if (texelsInPixel > 1.8) return plain;

  vec2 f = fract(at), rest = 1.0 - f;
  vec2 first = rest * rest * rest / 6.0, last = f * f * f / 6.0;
  vec2 highShare = last + (1.0 + 3.0 * f * (1.0 + f * rest)) / 6.0;
  vec2 low = (floor(at) + 0.5 - first / (1.0 - highShare)) / size;
  vec2 high = (floor(at) + 1.5 + last / highShare) / size;
  vec3 lowLow = texelsAt(low), highLow = texelsAt(vec2(high.x, low.y));
  vec3 lowHigh = texelsAt(vec2(low.x, high.y)), highHigh = texelsAt(high);
  vec3 west = mix(lowLow, lowHigh, highShare.y), east = mix(highLow, highHigh, highShare.y);
  vec3 north = mix(lowLow, highLow, highShare.x), south = mix(lowHigh, highHigh, highShare.x);
  vec3 smoothed = mix(west, east, highShare.x);

  vec2 slope = vec2(lightOf(east - west), lightOf(south - north)) / ((high - low) * size);
  vec2 across = REACH * slope / (length(slope) + GENTLE) / size;
  vec3 bright = texelsAt(uv + across), dark = texelsAt(uv - across);
  float contrast = lightOf(bright - dark);
  float share = lightOf(smoothed - dark) / max(contrast, 0.001);
  float blur = 0.3 * texelsInPixel;
  vec3 edge = mix(dark, bright, smoothstep(0.5 - blur, 0.5 + blur, share));
  // The crest of a thin line is brighter than either side, and no edge.
  float isEdge = share < 0.0 || share > 1.0 ? 0.0 : smoothstep(0.02, 0.06, contrast);
  return mix(mix(smoothed, edge, isEdge), plain, smoothstep(1.1, 1.8, texelsInPixel));
}`;

export const PAINT_READERS = { plain: PLAIN, cubic: CUBIC, redrawn: REDRAWN } as const;
