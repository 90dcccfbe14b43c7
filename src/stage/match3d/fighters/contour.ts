// The ink line round a creature: its back faces once more, dark, and pushed outward by a few pixels of the screen.
// The creature is drawn right after it and covers all but the rim: at the size of a fight, lines round every ear and
// tuft would leave nothing of its face. Both come after the storm, and so are as bright inside it as outside.

import {
  AlwaysDepth,
  BackSide,
  BufferGeometry,
  type Camera,
  Color,
  Float32BufferAttribute,
  InstancedBufferGeometry,
  LessEqualDepth,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  OrthographicCamera,
  ShaderMaterial,
  SkinnedMesh,
  Vector2,
  Vector3,
  type WebGLRenderer,
} from 'three';
import { clamp, smoothstep } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { FIGHTER_ORDER, OWN_FIGHTER_ORDER } from '../../kit3d/draw-order';
import { materialsIn, meshesIn, skinnedMeshesIn } from '../../kit3d/models/resources';
import { hullGeometry } from '../../kit3d/shading/hull';
import { shippedGeometry } from '../../kit3d/shading/smooth-mesh';
import { keepInSight, UPRIGHT_DEPTH } from './in-sight';

/** In CSS pixels, of which the creature itself covers a little. It follows how large an arena unit is on the screen, but
 * faster: on a phone held upright the creatures are so small that a line in proportion would fill them in. */
const WIDTH = { least: 0.9, most: 2, perUnitPixel: 1.4, less: 0.1 };
/** Nearer fighters are drawn later, or the bodies behind them would cover their lines, which leave no depth. */
const ORDER = { perUnit: 4e-5, layer: 1e-6 };
/** The own fighter is drawn after all others, with a light line, of which the ink is only the fine inner edge: dark ink
 * alone would be lost on a dark floor. It (in CSS pixels) is widest round a creature that is small on the screen. */
const OWN = { boldness: 0.45, haloWidth: 1.55, widerWhenSmall: 0.3 };
/** On a ground as bright as snow a pale creature has nothing but its line. */
const BRIGHT_GROUND = { from: 0.55, to: 0.75, bolder: 0.3 };
/** In arena units: more than any creature measures, so that none of it lies behind its line. */
const BEHIND_ALL = 1000;
const INK = new Color(0.012, 0.006, 0.028);
/** For the moment of a blow, which shows on every skin that way and leaves the face alone. */
const STRUCK_INK = new Color(0.78, 0.012, 0.024);
/** The tone of the own ring, a little deeper: it shows on snow, where white would not, and on a dark floor. */
const HALO = new Color(0x5af095);

/** By the geometry of a hat's first piece, which all hats of one kind share. */
const hatHulls = new WeakMap<BufferGeometry, BufferGeometry>();

/** A CSS pixel across and up, in clip space. */
const pixel = { value: new Vector2() };
/** The line's width in those pixels. */
const width = { value: 0 };
/** By how many of them the own light line is wider than the ink, which is drawn on it. */
const halo = { value: 0 };
const place = new Vector3();

export class Contour {
  private readonly ink = lineMaterial(1);
  /** Round the body. The own one has two lines, in one draw call. */
  private readonly bodyLine: ShaderMaterial;
  /** Of the creature and its lines. */
  private meshes: readonly Mesh[] = [];

  constructor(private readonly isOwn: boolean) {
    this.bodyLine = isOwn ? lineMaterial(2) : this.ink;
  }

  /** When the model is there, and again when it has put on a hat. */
  surround(creature: Object3D): void {
    for (const material of materialsIn(creature)) {
      if (material.transparent) continue;
      keepInSight(material);
      setFields(material, { transparent: true, forceSinglePass: true, needsUpdate: true });
    }
    this.surroundHat(creature.getObjectByName('hat3d'));
    if (this.meshes.length === 0) this.surroundSkins(creature);
    this.meshes = meshesIn(creature);
  }

  /**
   * Each frame; `y` is the fighter's place in the arena, and `groundLuma` how bright it is there. With `overScenery`
   * the line wipes out the depth of whatever stands in front, so that the whole creature shows.
   */
  place(y: number, { hasLine = true, overScenery = false, groundLuma = 0, struck = false } = {}): void {
    const { ink, bodyLine, meshes } = this;
    const brightness = smoothstep(BRIGHT_GROUND.from, BRIGHT_GROUND.to, groundLuma);
    const boldness = this.isOwn ? OWN.boldness : 1 + BRIGHT_GROUND.bolder * brightness;
    for (const line of [ink, bodyLine]) {
      line.depthFunc = overScenery ? AlwaysDepth : LessEqualDepth;
      line.depthWrite = overScenery;
      line.uniforms.uInkTone.value = struck ? STRUCK_INK : INK;
      line.uniforms.uSetBack.value = overScenery ? BEHIND_ALL : 0;
      line.uniforms.uBoldness.value = boldness;
    }
    const order = this.isOwn ? OWN_FIGHTER_ORDER : FIGHTER_ORDER + ORDER.perUnit * y;
    for (const mesh of meshes) {
      const isLine = this.isLine(mesh);
      if (isLine) mesh.visible = hasLine;
      mesh.renderOrder = order + (mesh.material === bodyLine ? 0 : isLine ? 1 : 2) * ORDER.layer;
    }
  }

  private surroundSkins(creature: Object3D): void {
    for (const skin of skinnedMeshesIn(creature)) {
      // A mesh under another one is its twin, and only casts the shadow. Unlit ones are eyes and sparks, within the
      // outline of the rest.
      if (skin.parent instanceof SkinnedMesh || !(skin.material instanceof MeshStandardMaterial)) continue;
      const shape = hullGeometry(shippedGeometry(skin));
      this.addHull(skin, this.isOwn ? drawnTwice(shape) : shape);
    }
  }

  /** One line round the whole hat, however many pieces it has. */
  private surroundHat(hat: Object3D | undefined): void {
    const pieces = hat ? meshesIn(hat).filter((mesh) => !this.isLine(mesh)) : [];
    if (pieces.length === 0 || hat?.getObjectByName('contour')) return;
    const hull = setFields(new Mesh(hatHullOf(pieces), this.ink), { name: 'contour' });
    hull.onBeforeRender = fitScreen;
    pieces[0].parent?.add(hull);
  }

  private isLine({ material }: Mesh): boolean {
    return material === this.ink || material === this.bodyLine;
  }

  private addHull(skin: SkinnedMesh, shape: BufferGeometry): void {
    const hull = new SkinnedMesh(shape, this.bodyLine);
    hull.bind(skin.skeleton, skin.bindMatrix);
    setFields(hull, { name: 'contour', boundingSphere: skin.boundingSphere });
    hull.onBeforeRender = fitScreen;
    skin.add(hull);
  }
}

/** Of two `lines`, the first instance of a shape draws the light one, and the second the ink on it. */
function lineMaterial(lines: 1 | 2): ShaderMaterial {
  return new ShaderMaterial({
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    uniforms: {
      uPixel: pixel,
      uWidth: width,
      uBoldness: { value: 1 },
      uHalo: halo,
      uLines: { value: lines },
      uSetBack: { value: 0 },
      uInkTone: { value: INK },
      uHaloTone: { value: HALO },
    },
    side: BackSide,
    transparent: true,
  });
}

function drawnTwice({ attributes, index }: BufferGeometry): BufferGeometry {
  const twice = setFields(new InstancedBufferGeometry(), { instanceCount: 2 });
  for (const [name, attribute] of Object.entries(attributes)) twice.setAttribute(name, attribute);
  return twice.setIndex(index);
}

function hatHullOf(pieces: readonly Mesh[]): BufferGeometry {
  const [{ geometry: first }] = pieces;
  const hull = hatHulls.get(first) ?? hullGeometry(joined(pieces.map(({ geometry }) => geometry)));
  hatHulls.set(first, hull);
  return hull;
}

/** The triangles of all, each with corners of its own. */
function joined(shapes: readonly BufferGeometry[]): BufferGeometry {
  const places = shapes.flatMap((shape) => [
    ...(shape.index ? shape.toNonIndexed() : shape).getAttribute('position').array,
  ]);
  return new BufferGeometry().setAttribute('position', new Float32BufferAttribute(places, 3));
}

function fitScreen(this: Object3D, renderer: WebGLRenderer, _scene: unknown, camera: Camera): void {
  const { x: across, y: down } = renderer.getSize(pixel.value);
  const away = -place.setFromMatrixPosition(this.matrixWorld).applyMatrix4(camera.matrixWorldInverse).z;
  const distance = camera instanceof OrthographicCamera ? 1 : Math.max(1, away);
  const unitPixels = (down * camera.projectionMatrix.elements[5]) / (2 * distance);
  width.value = clamp(WIDTH.perUnitPixel * unitPixels - WIDTH.less, WIDTH.least, WIDTH.most);
  const smallness = (WIDTH.most - width.value) / (WIDTH.most - WIDTH.least);
  halo.value = OWN.haloWidth * (1 + OWN.widerWhenSmall * smallness);
  pixel.value.set(2 / across, 2 / down);
}

const VERTEX = /* glsl */ `
#include <common>
#include <skinning_pars_vertex>
uniform vec2 uPixel;
uniform float uWidth, uBoldness, uHalo, uSetBack;
uniform int uLines;
uniform vec3 uInkTone, uHaloTone;
varying vec3 vTone;

// It stays above the floor.
const float LOWEST = 3.0;
${UPRIGHT_DEPTH}

void main() {
  #include <beginnormal_vertex>
  #include <skinbase_vertex>
  #include <skinnormal_vertex>
  #include <begin_vertex>
  #include <skinning_vertex>
  vec3 world = asDeepAsUpright((modelMatrix * vec4(transformed, 1.0)).xyz);
  vec3 sight = normalize(world - cameraPosition);
  world += sight * min(uSetBack, (world.y - LOWEST) / max(0.1, -sight.y));

  vec3 outward = normalize(mat3(modelMatrix) * objectNormal);
  vec2 onScreen = (mat3(viewMatrix) * (outward - sight * dot(outward, sight))).xy;
  bool isHalo = gl_InstanceID + 1 < uLines;
  vTone = isHalo ? uHaloTone : uInkTone;
  float reach = uWidth * uBoldness + (isHalo ? uHalo : 0.0);
  gl_Position = projectionMatrix * viewMatrix * vec4(world, 1.0);
  gl_Position.xy += onScreen / max(length(onScreen), 0.25) * uPixel * reach * gl_Position.w;
}`;

const FRAGMENT = /* glsl */ `
varying vec3 vTone;
void main() {
  gl_FragColor = vec4(vTone, 1.0);
  #include <colorspace_fragment>
}`;
