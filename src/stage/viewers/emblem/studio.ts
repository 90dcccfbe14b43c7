// The jeweller's studio that the metal mirrors, and the bloom around what shines.
import {
  BackSide,
  type Camera,
  Color,
  DoubleSide,
  Float32BufferAttribute,
  HalfFloatType,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  PMREMGenerator,
  Scene,
  SphereGeometry,
  type Texture,
  Vector2,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { EffectComposer } from 'three/addons/postprocessing/EffectComposer.js';
import { OutputPass } from 'three/addons/postprocessing/OutputPass.js';
import { RenderPass } from 'three/addons/postprocessing/RenderPass.js';
import { UnrealBloomPass } from 'three/addons/postprocessing/UnrealBloomPass.js';
import { smoothstep, times } from '../../../game/core/numbers';

/**
 * Makes what the metal mirrors and the bloom that surrounds bright spots. studioEnvironment builds
 * a small scene of a coloured dome and glowing panels, filters it once into a texture and disposes
 * of the parts. bloomChain draws the scene, adds the bloom and ends with the output pass, each
 * pass working on the result of the one before. Two of three's shaders are changed by replacing
 * pieces of their text, so these changes depend on the wording in the library.
 */
type Lamp = readonly [
  width: number,
  height: number,
  x: number,
  y: number,
  z: number,
  colour: string,
  intensity: number,
];

/**
 * The dome has to enclose all the lamps. The corners of the largest panel reach about 28 units
 * from the middle, just short of this radius.
 */
const SKY = {
  radius: 30,
  top: new Color(0.12, 0.14, 0.22),
  middle: new Color(0.04, 0.045, 0.065),
  bottom: new Color(0.2, 0.14, 0.09),
};
// biome-ignore format: a table
const LAMPS: readonly Lamp[] = [
  [9, 6, -9, 10, 11, '#fff1dc', 11],
  [3.5, 11, 13, 3, 7, '#bcd4ff', 7],
  [14, 2.4, 0, 7, -13, '#ffffff', 8],
  [16, 3, 0, 16, 3, '#ffffff', 5],
  [4, 4, -13, -2, 4, '#ffd9b0', 3],
  [12, 12, 0, -14, 5, '#ffcf9a', 1.2],
  // Behind the camera: flat faces mirror it, and would be black without it.
  [26, 22, -2, 3, 22, '#fff6e8', 0.85],
  ...[[-4, 6, 14], [6, 8, 9], [2, -3, 14], [-8, 3, -8], [9, -2, -6]].map(([x, y, z]): Lamp => [0.9, 0.9, x, y, z, '#ffffff', 26]),
];

/**
 * Only what is brighter than 1.2 blooms, so plain white does not. A flash of 1 raises the strength
 * from 0.26 to 0.71.
 */
export const BLOOM = { strength: 0.26, perFlash: 0.45, radius: 0.6, threshold: 1.2 };
/** A lamp mirrored in silver is ten times as bright as white, and its halo would hide the emblem. */
const BRIGHTEST_IN_BLOOM = '2.2';

export function studioEnvironment(renderer: WebGLRenderer): Texture {
  const meshes = [sky(), ...LAMPS.map(lamp)];
  const generator = new PMREMGenerator(renderer);
  const { texture } = generator.fromScene(new Scene().add(...meshes), 0.025, 0.1, 100);
  // The filtered texture has a target of its own and outlives the generator; the meshes are not
  // needed again.
  for (const spent of [generator, ...meshes.flatMap(({ geometry, material }) => [geometry, material])])
    spent.dispose();
  return texture;
}

export function bloomChain(renderer: WebGLRenderer, scene: Scene, camera: Camera) {
  // Half floats keep values above 1, which the bloom looks for, and the samples smooth edges. The
  // size of 4 is only a start, until the stage sets the real one.
  const composer = new EffectComposer(
    renderer,
    new WebGLRenderTarget(4, 4, { type: HalfFloatType, samples: 4 }),
  );
  const bloom = new UnrealBloomPass(new Vector2(256, 256), BLOOM.strength, BLOOM.radius, BLOOM.threshold);
  // Has to happen before the first drawing, when the shader is compiled.
  bloom.materialHighPassFilter.fragmentShader = bloom.materialHighPassFilter.fragmentShader.replace(
    '65504.0',
    BRIGHTEST_IN_BLOOM,
  );
  for (const pass of [new RenderPass(scene, camera), bloom, premultipliedOutput()]) composer.addPass(pass);
  return { composer, bloom };
}

/** Colours are mapped apart from their alpha, or every faint glow would end in a hard edge. */
function premultipliedOutput(): OutputPass {
  const pass = new OutputPass();
  // The bloom reaches the canvas's edge, and would show its square.
  const fadeToEdge = 'gl_FragColor.a *= mix(1. - smoothstep(.3, .5, length(vUv - .5)), 1., gl_FragColor.a);';
  // Must match the library's line to the space, or the replacement does nothing.
  const read = 'gl_FragColor = texture2D( tDiffuse, vUv );';
  // Colour is divided by alpha right after the read and multiplied again before the closing brace,
  // so tone mapping in between sees the full colour: 0.1 at alpha 0.2 is mapped as 0.5. The lower
  // bound of .001 avoids a division by zero. The fade spares opaque pixels and takes the faintest
  // ones to nothing half a side from the middle.
  pass.material.fragmentShader = pass.material.fragmentShader
    .replace(
      read,
      `${read} gl_FragColor.a = min(gl_FragColor.a, 1.); gl_FragColor.rgb /= max(gl_FragColor.a, .001);`,
    )
    .replace(/}\s*$/, `${fadeToEdge} gl_FragColor.rgb *= gl_FragColor.a; }`);
  return pass;
}

function sky() {
  const dome = new SphereGeometry(SKY.radius, 40, 20);
  const { position } = dome.attributes;
  const colours = times(position.count, (vertex) => {
    const height = position.getY(vertex) / SKY.radius;
    // lerp changes its colour in place, so without the clone each vertex would shift SKY.middle
    // for the next.
    return SKY.middle
      .clone()
      .lerp(height > 0 ? SKY.top : SKY.bottom, smoothstep(0, 1, Math.abs(height)))
      .toArray();
  });
  dome.setAttribute('color', new Float32BufferAttribute(colours.flat(), 3));
  // The dome is seen from within, where its front faces would be culled.
  return new Mesh(dome, new MeshBasicMaterial({ vertexColors: true, side: BackSide }));
}

function lamp([width, height, x, y, z, colour, intensity]: Lamp) {
  // Goes far above 1 on purpose: the panels are unlit, so their colour is all the light they give.
  const color = new Color(colour).multiplyScalar(intensity);
  const panel = new Mesh(
    new PlaneGeometry(width, height),
    new MeshBasicMaterial({ color, side: DoubleSide }),
  );
  panel.position.set(x, y, z);
  panel.lookAt(0, 0, 0);
  return panel;
}
