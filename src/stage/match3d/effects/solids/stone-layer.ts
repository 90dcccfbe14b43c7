// Draws spikes, rocks and shards. Rocks have grain and glowing fissures; crystals have faces of three flat tones and a line.
import { type BufferGeometry, Color, Quaternion, ShaderMaterial, Vector3 } from 'three';
import { VNOISE_GLSL } from '../../../kit3d/shading/value-noise';
import { DRAW_ORDER, InstanceLayer } from '../instance-layer';
import { WHITE } from '../kits';

/**
 * What the layer needs to draw one stone. `width` goes for both sides across and `height` along
 * the stone's own axis. Both colours start as the shared WHITE, so put another Color in their
 * place rather than change the one that is there.
 */
export class Stone {
  readonly place = new Vector3();
  readonly turn = new Quaternion();
  width = 1;
  height = 1;
  base: Color = WHITE;
  tip: Color = WHITE;
  alpha = 1;
  glow = 0;
  age = 0;
  /** From 0 to 1: how much of the tip's colour shows in its cracks only. */
  crust = 0;
  /** Drawn so much farther from the eye. */
  setBack = 0;
  /** Which part of the grain it shows. The grain moves along with it. */
  grain = 0;
}

/**
 * Scales the shape, turns it by the quaternion, which must have length 1, and moves it to its
 * place. Setting back shifts a point along the ray from the eye, so it hardly changes on the
 * screen but falls behind what is nearer. The grain is taken before the turn, which makes it stick
 * to a tumbling stone.
 */
const VERTEX = /* glsl */ `
attribute vec4 aPlace, aTurn, aBase, aTip, aSize; // place, grain; turn; colours; width, height, set back, crust
varying vec3 vWorld, vGrain;
varying vec4 vBase, vTip;
varying float vHeight, vCrust;
void main() {
  vec3 p = position * aSize.xyx;
  vWorld = aPlace.xyz + p + 2.0 * cross(aTurn.xyz, cross(aTurn.xyz, p) + aTurn.w * p);
  vWorld += aSize.z * normalize(vWorld - cameraPosition);
  vGrain = p + aPlace.w;
  vBase = aBase;
  vTip = aTip;
  vCrust = aSize.w;
  vHeight = clamp(position.y, 0.0, 1.0);
  gl_Position = projectionMatrix * viewMatrix * vec4(vWorld, 1.0);
}`;

/** Of a crystal: the same shape once more, larger by this much, and so many widths farther from the eye. */
const LINE = { width: 3.5, mostOfWidth: 0.16, setBack: 0.6 } as const;
/**
 * Given as base and tip alike, so that the crystal shader finds no other colour to mix in.
 */
const INK = new Color(0x0a1030);

/**
 * The normal comes from how the world position changes between pixels, so each triangle is flat
 * and the shape needs no normals. Light below 0.2 gives the shade, 0.24 to 0.62 the base, and
 * above 0.66 the lit tone; the narrow steps between keep the borders smooth.
 */
const CRYSTAL = /* glsl */ `
varying vec3 vWorld;
varying vec4 vBase, vTip;
varying float vHeight;
void main() {
  vec3 view = normalize(cameraPosition - vWorld);
  vec3 n = normalize(cross(dFdx(vWorld), dFdy(vWorld)));
  n = faceforward(n, -view, n);
  float light = dot(n, normalize(vec3(-0.75, 0.5, 0.3)));
  vec3 shade = vBase.rgb * vec3(0.3, 0.42, 0.72);
  vec3 lit = mix(vBase.rgb, vTip.rgb, 0.4 + 0.5 * smoothstep(0.55, 0.6, vHeight));
  vec3 color = mix(shade, vBase.rgb, smoothstep(0.2, 0.24, light));
  color = mix(color, lit, smoothstep(0.62, 0.66, light));
  gl_FragColor = vec4(color, vBase.w);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/**
 * Cracks run where the noise passes through 0.5: there `fissure` is 1, and it falls to 0 once the
 * noise is `width` away. At a full crust the fine second set vanishes and the broad one widens
 * from 0.06 to 0.09.
 */
const FRAGMENT = /* glsl */ `
uniform float uTime;
varying vec3 vWorld, vGrain;
varying vec4 vBase, vTip; // with alpha; with glow
varying float vHeight, vCrust;
${VNOISE_GLSL}
float fissure(float width, vec3 at) {
  return 1.0 - smoothstep(0.0, width, abs(vnoise(at) - 0.5));
}
void main() {
  vec3 view = normalize(cameraPosition - vWorld);
  vec3 n = normalize(cross(dFdx(vWorld), dFdy(vWorld)));
  n = faceforward(n, -view, n);
  float light = 0.52 + 0.48 * max(0.0, dot(n, normalize(vec3(-0.45, 0.8, -0.35))));
  float rim = pow(1.0 - clamp(dot(n, view), 0.0, 1.0), 2.0);
  // Those of a crust are few and wide, or their light would fill it.
  float cracks = fissure(0.06 + 0.03 * vCrust, (0.07 - 0.015 * vCrust) * vGrain + 2.0)
    + 0.6 * (1.0 - vCrust) * fissure(0.035, 0.15 * vGrain + 9.0);
  float grain = 0.78 + 0.34 * vnoise(0.05 * vGrain) + 0.18 * vnoise(0.17 * vGrain + 5.0);
  vec3 body = vBase.rgb * grain * (0.8 + 0.3 * smoothstep(0.0, 0.5, vHeight));
  body *= mix(1.0, 0.35, 0.8 * min(1.0, cracks));
  float pulse = 0.72 + 0.28 * sin(3.2 * uTime + 0.045 * vWorld.x + 0.037 * vWorld.z);
  float pale = smoothstep(0.66, 0.84, dot(vBase.rgb, vec3(0.3, 0.59, 0.11)));
  float glint = pow(max(0.0, dot(reflect(-view, n), normalize(vec3(0.35, 0.7, 0.45)))), 18.0)
    * (0.55 + 0.45 * sin(0.11 * vWorld.x + 0.09 * vWorld.z + 2.3 * uTime));
  float glow = vTip.w;
  float shine = 0.12 * rim + 0.22 * glow * (1.0 - vCrust) * (0.35 + 0.65 * vHeight)
    + (0.7 + 0.9 * vCrust) * cracks * glow * pulse;
  vec3 color = mix(body, vTip.rgb, 0.5 * (1.0 - vCrust) * smoothstep(0.6, 1.0, vHeight)) * pow(light, 1.5) * 1.15
    + vTip.rgb * (shine + vec3(0.85, 0.95, 1.0) * glint * pale * 0.9);
  gl_FragColor = vec4(color, vBase.w);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

/**
 * Copies stones into instance slots anew at every `show`, so whoever owns them just changes their
 * fields. The capacity counts stones, not instances.
 */
export class StoneLayer extends InstanceLayer {
  constructor(
    shape: BufferGeometry,
    capacity: number,
    private readonly crystal: boolean,
  ) {
    const material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: crystal ? CRYSTAL : FRAGMENT,
      uniforms: { uTime: { value: 0 } },
      transparent: true,
    });
    // A crystal takes two instances, its outline and itself: 110 spikes need 220.
    const instances = crystal ? 2 * capacity : capacity;
    // The order of the names is the number by which `putStone` addresses them, and they must match
    // the shader's attributes.
    super(shape, ['aPlace', 'aTurn', 'aBase', 'aTip', 'aSize'], instances, material, DRAW_ORDER.stones);
  }

  /**
   * The first `count` stones are the living ones; what follows in the array is free and may hold
   * old values. The shader's time moves by `dt`, so glow and glints stand still when that is 0.
   */
  show(stones: readonly Stone[], count: number, dt: number): void {
    this.mesh.material.uniforms.uTime.value += dt;
    let shown = 0;
    for (let index = 0; index < count; index++) {
      const stone = stones[index];
      // The outline goes in before its stone, so that the stone is blended over it. Its line is
      // 0.16 of the width up to 3.5: a width of 10 gets 1.6, a width of 40 gets 3.5. Stones
      // without width get none, as there would be a dark sliver with nothing in it.
      if (this.crystal && stone.width > 0)
        this.putStone(shown++, stone, Math.min(LINE.width, LINE.mostOfWidth * stone.width));
      this.putStone(shown++, stone, 0);
    }
    this.commit(shown);
  }

  /** With a `line` it is the outline of that width. */
  private putStone(at: number, stone: Stone, line: number): void {
    const { place, turn, alpha, glow, width, height, setBack, grain, crust } = stone;
    // The line doubles as the switch: above 0 this instance is the ink copy, at 0 the stone
    // itself.
    const base = line > 0 ? INK : stone.base;
    const tip = line > 0 ? INK : stone.tip;
    this.put(at, 0, place.x, place.y, place.z, grain);
    this.put(at, 1, turn.x, turn.y, turn.z, turn.w);
    this.put(at, 2, base.r, base.g, base.b, alpha);
    this.put(at, 3, tip.r, tip.g, tip.b, glow);
    // For a width of 10, a height of 40 and a line of 1.6 the outline measures 11.6 by 43.2 and
    // lies 7.6 farther back. The shape stands on 0, so all the added height goes to the top.
    this.put(at, 4, width + line, height + 2 * line, line > 0 ? LINE.setBack * width + line : setBack, crust);
  }
}
