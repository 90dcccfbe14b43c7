// How a sprite is drawn: crisp at any size, inked where it hurts, breaking up at its end, and never in front of a fighter once it is large.
import { NOISE_GLSL } from '../../../kit3d/geometry/noise';
import { glowOutput, SHOWN_AT_HEIGHT } from '../instance-layer';
import { ATLAS, CELL_KINDS } from './sprites';

/**
 * The vertex shader declares these same four names as vec4 and GLSL binds by name, so a name
 * changed here has to change there too. The second component of aPlace is the height, and its last
 * the size. aSprite.x packs two values: the whole part is the cell, the fraction one of
 * CELL_KINDS, so smoke_05, a puff in cell 4, is 4.25 and comes apart again with floor and fract.
 * That works only while kinds stay below 1. The last component of aSprite is the seed: -1 marks a
 * body, -2 a foe's rim, and decoration needs 0 or more, since the shaders test for negative
 * values.
 */
export const PARTICLE_ATTRIBUTES = ['aPlace', 'aColor', 'aMotion', 'aSprite'] as const;

/**
 * Both shaders include this text, so they cut the atlas alike. The .0 makes a float literal of a
 * whole number; a fraction in ATLAS would give source that does not compile. Cells are counted
 * from the top left while the texture's v runs upwards, so the vertex shader flips the rows: cell
 * 59 lies in column 59 mod 8 = 3 and in row floor(59 / 8) = 7 from the top, which is row 14 - 1 -
 * 7 = 6 from the bottom. The fragment shader multiplies vUv by GRID to get back to 3 and 6, with
 * the place inside the cell as the fraction.
 */
const GRID = `const vec2 GRID = vec2(${ATLAS.columns}.0, ${ATLAS.rows}.0);`;

/** Fainter bodies get no dark line. */
export const INKED_FROM_ALPHA = 0.9;

/**
 * The stretch comes before the turn because it lengthens the sprite's own y axis; taking a quarter
 * turn off the angle lays that axis along the motion. A rim's quad grows to make room for the
 * line, so its vUv runs into neighbouring cells and vCell has to carry the true one: at size 38
 * reach is 3.8 / 38 = 0.1 and the quad 1.3 times as wide. Flat sprites return before the depth
 * step. For an upright spark of size 57, behind is 0.5, so a point at height 40 gets the depth of
 * height 22.5. Bodies are exempt, even smoky ones.
 */
export const PARTICLE_VERTEX = /* glsl */ `
uniform float uFlat;
attribute vec4 aPlace;  // position, size
attribute vec4 aColor;
attribute vec4 aMotion; // velocity, stretch
attribute vec4 aSprite; // cell and, as its fraction, its kind; turn, share gone, seed
varying vec2 vUv;
varying vec4 vColor, vKind, vCell;
varying float vSunny;
${GRID}
const float LOWEST = 5.0;
// How far a foe's red rim reaches beyond the body, on the ground's scale, and at most of the sprite.
const float RIM = 3.8, MOST_RIM = 0.3;
const float OVER_BUSHES = 90.0;
${SHOWN_AT_HEIGHT}

void main() {
  float cell = floor(aSprite.x);
  vec2 corner = position.xy;
  vec2 atlasCorner = vec2(mod(cell, GRID.x), floor(cell / GRID.x));
  vec2 reach = min(RIM / (aPlace.w * vec2(1.0, aMotion.w > 0.0 ? aMotion.w : 1.0)), MOST_RIM);
  if (aSprite.w < -1.5) corner *= 1.0 + 3.0 * reach;
  vCell = vec4(atlasCorner.x, GRID.y - 1.0 - atlasCorner.y, reach);
  vec2 inAtlas = (atlasCorner + 0.5 + 0.985 * vec2(corner.x, -corner.y)) / GRID;
  vUv = vec2(inAtlas.x, 1.0 - inAtlas.y);
  vColor = aColor;
  vKind = vec4(fract(aSprite.x), step(${ATLAS.firstPainted}.0, cell), aSprite.zw);

  float turn = aSprite.y;
  if (aMotion.w > 0.0) {
    corner.y *= aMotion.w;
    vec2 onScreen = (viewMatrix * vec4(aMotion.xyz, 0.0)).xy;
    if (uFlat < 0.5 && length(onScreen) > 0.001) turn = atan(onScreen.y, onScreen.x) - 1.5707963;
  }
  corner = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * corner;
  // The light comes from the upper left of the screen, however the sprite is turned.
  vSunny = dot(corner, vec2(-0.42, uFlat > 0.5 ? -0.9 : 0.9));
  corner *= aPlace.w;
  mat4 toClip = projectionMatrix * viewMatrix;
  if (uFlat > 0.5) {
    gl_Position = toClip * vec4(aPlace.xyz + vec3(corner.x, 0.0, corner.y), 1.0);
    return;
  }

  vec3 world = aPlace.xyz + (vec4(corner, 0.0, 0.0) * viewMatrix).xyz;
  gl_Position = toClip * vec4(world, 1.0);
  // A shot's body, which has no seed, shows above bushes; it is drawn before the fighters.
  bool body = aSprite.w < 0.0;
  // Only the depth moves: up where the floor would cut the sprite, down to the floor where it would hide a fighter.
  // Smoke and steam stay behind fighters at any size.
  bool puff = abs(vKind.x - ${CELL_KINDS.puff}) < 0.05;
  float behind = body ? 0.0 : puff ? 1.0 : smoothstep(44.0, 70.0, aPlace.w);
  float height = mix(max(world.y, body ? OVER_BUSHES : LOWEST), LOWEST, behind);
  gl_Position.z = depthAtHeight(world, height, gl_Position);
}`;

/**
 * The gradients are taken before the branches and handed to nearby, because a texture lookup
 * inside a branch has no dependable derivatives of its own. Where ink applies, shape is widened
 * first and the colour mixed by crisp later, so the added border shows pure ink. Break-up weighs
 * noise and tone against the share gone: at 0.5 a white spot survives where the noise exceeds
 * about 0.19, a black one only above about 0.81, so bright parts last longer. Opacity depends on
 * the kind: 0.5 stays 0.5 for soft sprites, but becomes 0.625 for crisp ones and 0.94 for puffs
 * and flames.
 */
export const PARTICLE_FRAGMENT = /* glsl */ `
uniform sampler2D uAtlas;
uniform float uLight;
varying vec2 vUv;
varying vec4 vColor;
varying vec4 vKind; // kind, painted, share gone, seed
varying vec4 vCell; // corner in the atlas, reach of a rim
varying float vSunny;
${GRID}
${NOISE_GLSL}

const vec3 INK = vec3(0.012, 0.006, 0.016);
// A low, warm sun; what lies in the shade turns cool, and the line round it more so.
const vec3 SUNLIT = vec3(1.22, 1.1, 0.9), COOL_SHADE = vec3(0.27, 0.36, 0.78), COOL_LINE = vec3(0.07, 0.1, 0.3);
// A faint puff is loose and light: a soft shade close to its colour, and no line.
const vec3 FAINT_SHADE = vec3(0.62, 0.7, 0.94);
const vec3 PAINT_SHADE = vec3(0.5, 0.56, 0.86), PAINT_SUN = vec3(1.14, 1.1, 1.02);
const vec3 FOE_RIM = vec3(0.84, 0.012, 0.012);
const float INK_PIXELS = 1.7, RIM_PIXELS = 5.0, INKED_FROM_ALPHA = ${INKED_FROM_ALPHA};

// How much of the sprite lies within the ink's width of this pixel. It never looks into the next cell.
float nearby(vec2 acrossPixel, vec2 upPixel) {
  vec2 corner = floor(vUv * GRID);
  float most = 0.0;
  for (int i = 0; i < 6; i++) {
    float angle = 1.0472 * float(i);
    vec2 beside = vUv + INK_PIXELS * (cos(angle) * acrossPixel + sin(angle) * upPixel);
    vec2 inCell = clamp(beside * GRID - corner, 0.01, 0.99);
    most = max(most, textureGrad(uAtlas, (corner + inCell) / GRID, acrossPixel, upPixel).a);
  }
  return smoothstep(0.3, 0.6, most);
}

// A smooth line round the whole, whatever its edge looks like: it follows the sprite as it is seen out of focus.
float rim() {
  vec2 inCell = vUv * GRID - vCell.xy;
  vec2 acrossPixel = dFdx(inCell), upPixel = dFdy(inCell);
  vec2 pixel = vec2(length(vec2(acrossPixel.x, upPixel.x)), length(vec2(acrossPixel.y, upPixel.y)));
  // Wider than the body's own line, also where the view is far or coarse.
  vec2 reach = max(vCell.zw, RIM_PIXELS * pixel);
  float level = max(log2(${ATLAS.cell}.0 * max(reach.x, reach.y)) - 0.5, 0.0);
  float margin = exp2(ceil(level)) / ${2 * ATLAS.cell}.0;
  float near = 0.0;
  for (int i = 0; i < 8; i++) {
    float angle = 0.7854 * float(i);
    vec2 beside = inCell + reach * vec2(cos(angle), sin(angle));
    vec2 inside = clamp(beside, margin, 1.0 - margin);
    vec2 beyond = abs(beside - inside);
    float part = max(1.0 - max(beyond.x, beyond.y) / margin, 0.0);
    near += 0.125 * part * textureLod(uAtlas, (vCell.xy + inside) / GRID, level).a;
  }
  return clamp((near - 0.2) / max(fwidth(near), 0.01) + 0.5, 0.0, 1.0);
}

void main() {
  if (vKind.w < -1.5) {
    float line = rim();
    ${glowOutput('FOE_RIM', 'line', 'line')}
    return;
  }
  vec2 acrossPixel = dFdx(vUv), upPixel = dFdy(vUv);
  vec4 texel = texture2D(uAtlas, vUv);
  bool puff = abs(vKind.x - ${CELL_KINDS.puff}) < 0.05;
  bool flame = abs(vKind.x - ${CELL_KINDS.flame}) < 0.05;
  bool soft = vKind.x > 0.4;
  bool painted = vKind.y > 0.5;
  float firm = smoothstep(0.55, 0.85, vColor.a);
  // The atlas was multiplied by its alpha before it was decoded to linear light.
  vec3 paint = min(texel.rgb / max(pow(texel.a, 2.2), 0.0005), 1.0);
  float tone = max(paint.r, max(paint.g, paint.b));
  float crisp = clamp((texel.a - 0.5) / max(fwidth(texel.a), 0.02) + 0.5, 0.0, 1.0);
  float shape = soft ? texel.a : crisp;
  if (vKind.x > 0.6) shape *= 1.0 - smoothstep(0.14, 0.42, length(fract(vUv * GRID) - 0.5));
  // Of what merely decorates, and so has a seed, only puffs and flames have a line.
  bool lined = vColor.a >= INKED_FROM_ALPHA;
  bool inked = (puff && firm > 0.0 || flame && (lined || vKind.w >= 0.0) || !soft && vKind.w < 0.0 && lined) && crisp < 1.0;
  if (inked) shape = max(shape, nearby(acrossPixel, upPixel));
  if (!(shape * vColor.a > 0.003)) discard;
  if (vKind.z > 0.0) {
    float left = 0.62 * flatNoise(vUv * GRID * 5.0 + vKind.w * 37.0) + 0.38 * tone - vKind.z;
    shape *= smoothstep(-0.01, 0.02, left);
  }

  vec3 color;
  float cover = 1.0;
  if (painted) {
    color = paint * vColor.rgb;
    // What flies has a sunny and a shaded side, like those who fight; fire has its own light.
    if (uLight < 0.5 && !flame && vKind.w < 0.0) color *= mix(PAINT_SHADE, PAINT_SUN, smoothstep(-0.24, 0.3, vSunny));
    if (uLight > 0.5) cover = 0.94;
  } else if (puff) {
    // The light finds even the darkest smoke, or it would be a hole in the picture.
    float edge = mix(0.3, 0.03, firm);
    float sunny = smoothstep(-edge, edge, vSunny + 0.6 * (tone - 0.8));
    color = (vColor.rgb + 0.05 * sunny) * mix(mix(FAINT_SHADE, COOL_SHADE, firm), SUNLIT, sunny);
  } else if (uLight < 0.5 && !flame) {
    color = vColor.rgb * mix(tone, 1.0, 0.2);
  } else if (soft) {
    color = vColor.rgb * mix(tone, 1.0, 0.3);
    cover = 0.75;
  } else {
    // The rim is a deeper shade of the colour, the heart is hot.
    vec3 deep = vColor.rgb * vColor.rgb * vColor.rgb * 0.42 + vColor.rgb * 0.06;
    color = mix(deep, vColor.rgb * mix(vColor.rgb, vec3(1.0), 0.55), smoothstep(0.15, 0.5, tone));
    color = mix(color, 0.1 + vColor.rgb, smoothstep(0.65, 1.0, tone));
    cover = 0.96;
  }
  if (inked) {
    vec3 deep = vColor.rgb * vColor.rgb * vColor.rgb;
    color = mix(puff ? mix(FAINT_SHADE, COOL_LINE, firm) * vColor.rgb : flame && !painted ? INK + 0.06 * deep : INK, color, crisp);
  }
  // In linear light a little of a bright floor shining through is enough to turn any colour pale.
  float strength = shape * (soft ? vColor.a : puff || flame ? 1.0 - pow(1.0 - vColor.a, 4.0) : mix(vColor.a, 1.0, vColor.a * vColor.a));
  ${glowOutput('color', 'strength', 'strength * cover')}
}`;
