// Lava: drifting plates of crust over molten rock, upwellings, bubbles, a hot bank and a halo beyond it.
import { LAVA_HALO } from '../pond-geometry';
import { BASICS, BUBBLES, OUTPUT, POND_VARYINGS, pondVertexStage } from './common';

/**
 * Bubbles raise the surface straight up and never move it sideways. The position is divided by
 * pondScale before the lookup, as the fragment shader also does with its own position, so a small
 * bubble swells under the spot where it is painted; a changed scale or seed on one side alone
 * would part the two. The last factor fades the lift towards the shore, so that the rim stays put
 * and no gap opens against the bank. A small bubble with dome and swell both 1, with no large one
 * beside it, rises 3.2 at aEdge 14 or more, 1.6 at aEdge 7 and nothing at 0.
 */
export const LAVA_VERTEX = pondVertexStage(/* glsl */ `${BUBBLES}
vec3 displacement(vec2 local) {
  Bubble small = smallBubble(local / pondScale(aPond.z), aSeed);
  Bubble large = largeBubble(local / pondScale(aPond.z), aSeed);
  return vec3(0.0, (small.dome * small.swell + large.dome * large.swell) * 3.2 * smoothstep(0.0, 14.0, aEdge), 0.0);
}`);

/**
 * In plateAt, second must be updated before nearest, or the old nearest would be lost as
 * runner-up: with nearest 0.5, second 8 and r 0.3, second becomes 0.5, nearest 0.3 and the gap
 * 0.2. At tier 2 moltenTexture blends two copies of the flow half a cycle apart; each jumps back
 * to its start just when its weight is 0, so the jump stays hidden. Breathing can push width below
 * 0, hence the floor of 0.05 in heat, and blur keeps at least 0.012 between the smoothstep edges.
 * toFixed writes the decimal point that a GLSL float needs.
 */
export const LAVA_FRAGMENT = /* glsl */ `
#define HALO ${LAVA_HALO.toFixed(1)}
${BASICS}
${POND_VARYINGS}
${BUBBLES}
// The gap is 0 on the border of two plates; local points away from the plate's middle.
struct Plate { float gap; float id; vec2 local; };

vec3 halo() {
  float beyond = -vEdge / pondScale(vRadius);
  float glow = (0.6 * exp(-0.1 * beyond) + 0.14 * exp(-0.026 * beyond)) * fall(0.5 * HALO, HALO, beyond);
  return vec3(1.0, 0.27, 0.035) * glow * (0.88 + 0.264 * valueNoise(0.028 * vLocal + vec2(0.09, -0.06) * TIME));
}

// The flow away from one spring, then its strength.
vec3 upwelling(vec2 scaled, float turn, float reach, float rate, float phase) {
  float radius = vRadius / pondScale(vRadius);
  float angle = TAU * fract(vSeed) + turn;
  vec2 away = scaled - reach * radius * vec2(cos(angle), sin(angle));
  float strength = exp(-dot(away, away) / sq(0.28 * radius)) * (0.7 + 0.3 * sin(rate * TIME + phase));
  return vec3(away / (length(away) + 30.0) * (1.0 + strength), strength);
}

float twoOctaves(vec2 p) { return 0.66 * valueNoise(0.03 * p) + 0.34 * valueNoise(0.07 * (TURN * p) + 5.0); }

float moltenTexture(vec2 q, vec2 flow) {
  float phase = fract(0.05 * TIME);
  #if TIER == 2
    return mix(twoOctaves(q - flow * phase), twoOctaves(q - flow * fract(phase + 0.5)), abs(1.0 - 2.0 * phase));
  #elif TIER == 1
    return 0.7 * valueNoise(0.03 * (q - flow * phase)) + 0.3 * valueNoise(0.06 * (TURN * q) + vec2(0.02 * TIME, 0.0));
  #else
    return valueNoise(0.03 * q + vec2(0.02, -0.014) * TIME);
  #endif
}

Plate plateAt(vec2 p) {
  Plate plate = Plate(0.0, 0.0, vec2(0.0));
  float nearest = 8.0;
  float second = 8.0;
  for (int i = 0; i < 9; i++) {
    vec2 cell = floor(p) + vec2(i % 3 - 1, i / 3 - 1);
    uint word = cellWord(cell);
    vec2 luck = vec2(word, word * 1664525u + 1013904223u) / 4294967295.0;
    vec2 away = p - cell - 0.5 - 0.4 * sin(TAU * luck + TIME * (0.07 + 0.08 * luck.yx));
    float r = length(away);
    second = min(second, max(nearest, r));
    if (r < nearest) plate = Plate(0.0, luck.x, away);
    nearest = min(nearest, r);
  }
  plate.gap = second - nearest;
  return plate;
}

vec3 heatRamp(float heat) {
  vec3 colour = mix(vec3(0.34, 0.035, 0.012), vec3(0.95, 0.15, 0.02), smoothstep(0.0, 0.42, heat));
  colour = mix(colour, vec3(1.45, 0.44, 0.05), smoothstep(0.4, 0.78, heat));
  return mix(colour, vec3(1.75, 1.05, 0.34), smoothstep(0.84, 1.0, heat));
}

vec3 crustOf(Plate plate, float width, float heat) {
  float id = plate.id;
  float inner = smoothstep(width, width + 0.7, plate.gap);
  float angle = (6.0 * (id - 0.5) + TIME * (0.04 + 0.07 * id)) * (id > 0.5 ? 1.0 : -1.0);
  vec2 turned = mat2(cos(angle), -sin(angle), sin(angle), cos(angle)) * plate.local;
  #if TIER >= 1
    float mottle = 0.65 * valueNoise(3.6 * turned + 37.0 * id) + 0.35 * valueNoise(8.0 * turned + 11.0 * id);
  #else
    float mottle = valueNoise(4.5 * turned + 37.0 * id);
  #endif
  vec3 crust = mix(vec3(0.02, 0.012, 0.012), vec3(0.11, 0.06, 0.045), smoothstep(0.25, 0.8, mottle));
  crust *= 0.6 + 0.4 * smoothstep(0.0, 0.5, inner + 0.15) + 0.5 * (id - 0.5);
  crust += vec3(1.3, 0.26, 0.03) * sq(fall(width, width + 0.1, plate.gap)) * (0.35 + 0.75 * heat);
  crust += vec3(0.8, 0.1, 0.012) * pow(1.0 - inner, 3.0) * (0.06 + 0.2 * heat);
  #if TIER == 2
    float fissure = fall(0.0, 0.03, abs(valueNoise(5.5 * turned + 53.0 * id) - 0.5));
    float flash = sq(sq(sq(0.5 + 0.5 * sin(TIME * (0.5 + 0.9 * id) + 40.0 * id))));
    crust += vec3(1.5, 0.5, 0.07) * fissure * flash * inner * 0.9;
  #endif
  return crust;
}

vec3 withBubble(vec3 colour, Bubble bubble) {
  if (bubble.dome > 0.0) {
    vec3 normal = normalize(vec3(bubble.offset.x, 1.15 * bubble.dome, bubble.offset.y));
    float lit = max(dot(normal, normalize(vec3(-0.45, 0.8, -0.35))), 0.0);
    vec3 dome = mix(vec3(0.16, 0.035, 0.02), vec3(1.25, 0.34, 0.05), sq(bubble.swell) * (0.35 + 0.65 * bubble.dome));
    dome = dome * (0.4 + 0.95 * lit) + vec3(1.3, 0.95, 0.5) * pow(lit, 18.0) * (0.25 + 0.5 * bubble.swell);
    dome = mix(dome, vec3(0.07, 0.015, 0.01), smoothstep(0.55, 1.0, 1.0 - bubble.dome) * 0.85);
    colour = mix(colour, dome, smoothstep(0.0, 0.14, bubble.dome) * 0.97);
  }
  colour *= 1.0 - 0.45 * bubble.crater * (1.0 - bubble.flash);
  colour += vec3(1.5, 0.55, 0.08) * 0.9 * bubble.ring + vec3(1.2, 0.4, 0.06) * 0.5 * bubble.crater;
  return colour + vec3(1.0, 0.5, 0.1) * 0.7 * bubble.hot + vec3(1.7, 1.25, 0.6) * bubble.flash;
}

vec3 withBank(vec3 colour, float slow, float crusted) {
  float line = fall(0.0, 5.5, vEdge);
  float glow = fall(0.0, 17.0, vEdge);
  colour = mix(colour, vec3(1.4, 0.5, 0.08) * (0.88 + 0.16 * sin(1.3 * TIME + 8.0 * slow)), 0.9 * line);
  colour = mix(colour, colour * vec3(1.0, 0.7, 0.55) + vec3(0.55, 0.11, 0.015) * glow, 0.35 * glow * (1.0 - line));
  return colour * (1.0 - 0.3 * smoothstep(7.0, 20.0, vEdge) * fall(20.0, 46.0, vEdge) * crusted);
}

vec3 surface() {
  vec2 scaled = vLocal / pondScale(vRadius);
  vec2 q = scaled + 91.0 * vSeed;
  vec3 springs = upwelling(scaled, 0.0, 0.34, 1.3, 0.0) + upwelling(scaled, 2.1, 0.42, 1.1, 2.0)
    + upwelling(scaled, 4.2, 0.3, 1.7, 4.0);
  float rising = min(springs.z, 1.0);
  float slow = valueNoise(0.0075 * q + vec2(0.006, -0.005) * TIME);
  vec2 curl = vec2(0.0);
  vec2 drifted = scaled + vec2(0.55, 0.3) * 0.8 * TIME + 300.0 * hash22(vec2(vSeed, 3.7));
  #if TIER >= 1
    curl = slopedNoise(0.0085 * q + vec2(-0.004, 0.003) * TIME + 3.0).zy * vec2(1.0, -1.0);
    vec2 warp = vec2(valueNoise(0.021 * q + 11.0 + 0.012 * TIME), valueNoise(0.021 * q + 23.0 - 0.012 * TIME));
    drifted += 30.0 * (warp - 0.5) + 26.0 * curl * sin(0.06 * TIME + 5.0 * vSeed);
  #endif
  float molten = moltenTexture(q, 70.0 * curl + 22.0 * springs.xy);
  Plate plate = plateAt(drifted * (0.0135 + 0.003 * slow));

  float cool = smoothstep(3.0, 46.0, vEdge);
  float open = smoothstep(0.62, 0.9, 0.8 * slow + 0.3 * molten);
  float breathing = sin(0.22 * TIME + TAU * plate.id + 5.0 * slow) * sin(0.13 * TIME + 3.0 * plate.id);
  float width = 0.03 + 0.09 * breathing + 0.05 * plate.id + 0.26 * sq(slow) + 0.4 * open;
  width *= (0.35 + 0.65 * cool) * (1.0 + 1.6 * rising);
  float blur = max(0.9 * fwidth(plate.gap), 0.012);
  float crusted = smoothstep(width - blur, width + blur, plate.gap);

  float heat = 0.5 * smoothstep(0.32, 0.8, molten) + 0.3 * sq(fall(0.0, max(width, 0.05), plate.gap)) + 0.34 * rising - 0.1;
  heat *= (0.9 + 0.1 * sin(1.2 * TIME + 9.0 * molten)) * (TIER == 0 ? 0.86 : 1.0);
  vec3 colour = mix(heatRamp(heat * (0.78 + 0.3 * cool)), crustOf(plate, width, heat), crusted);
  colour = withBubble(colour, smallBubble(scaled, vSeed));
  #if TIER == 2
    colour = withBubble(colour, largeBubble(scaled, vSeed));
  #endif
  return withBank(colour, slow, crusted);
}

void main() {
  if (vEdge < 0.0) gl_FragColor = vec4(halo(), 0.0);
  else gl_FragColor = vec4(surface(), 1.0);
  ${OUTPUT}
}`;
