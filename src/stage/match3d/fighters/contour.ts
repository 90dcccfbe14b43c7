// The ink line round a creature: its back faces once more, dark, and pushed outward by a few pixels of the screen.
// The creature is drawn right after it and after the storm, so that it is as bright inside the storm as outside.

import {
  AlwaysDepth,
  BackSide,
  BufferGeometry,
  type Camera,
  Color,
  Float32BufferAttribute,
  LessEqualDepth,
  Mesh,
  type Object3D,
  ShaderMaterial,
  SkinnedMesh,
  Vector2,
  Vector3,
  type WebGLRenderer,
} from 'three';
import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { FIGHTER_ORDER } from '../../kit3d/draw-order';
import { materialsIn, meshesIn, skinnedMeshesIn } from '../../kit3d/models/resources';
import { hullGeometry } from '../../kit3d/shading/hull';
import { keepAboveFloor } from './above-floor';

/** In CSS pixels, of which the creature itself covers a little. It follows how large an arena unit is on the screen, but
 * faster: on a phone held upright the creatures are so small that a line in proportion would fill them in. */
const WIDTH = { least: 1, most: 4, perUnitPixel: 2.4, less: 0.65 };
const ORDER_STEP = 0.001;
/** The own fighter is drawn after all others, with a bolder line, and with a light one round that: dark ink alone
 * would be lost on a dark floor. */
const OWN = { place: 100, boldness: 1.2, haloBoldness: 1.95 };
const INK = new Color(0.008, 0.005, 0.012);
const HALO = new Color(0xecfff2);

/** By the geometry of a hat's first piece, which all hats of one kind share. */
const hatHulls = new WeakMap<BufferGeometry, BufferGeometry>();

/** The line's width across and up, in clip space. */
const reach = { value: new Vector2() };
const place = new Vector3();

export class Contour {
  private readonly order: number;
  private readonly ink: ShaderMaterial;
  private readonly halo: ShaderMaterial | undefined;
  private readonly hulls: Object3D[] = [];
  /** Leaves with its hat. */
  private hatHull: Object3D | undefined;

  constructor(slot: number, isOwn: boolean) {
    this.order = FIGHTER_ORDER + 2 * ORDER_STEP * (isOwn ? OWN.place : slot);
    this.ink = lineMaterial(INK, isOwn ? OWN.boldness : 1);
    if (!isOwn) return;
    this.halo = lineMaterial(HALO, OWN.haloBoldness);
    setFields(this.halo, { depthFunc: AlwaysDepth, depthWrite: false });
  }

  /** When the model is there, and again when it has put on a hat. */
  surround(creature: Object3D): void {
    for (const material of materialsIn(creature)) {
      if (material.transparent) continue;
      keepAboveFloor(material);
      setFields(material, { transparent: true, forceSinglePass: true, needsUpdate: true });
    }
    for (const mesh of meshesIn(creature)) if (!this.isLine(mesh)) mesh.renderOrder = this.order + ORDER_STEP;
    this.surroundHat(creature.getObjectByName('hat3d'));
    if (this.hulls.length > 0) return;
    // A mesh under another one is its twin, and only casts the shadow.
    const skins = skinnedMeshesIn(creature).filter((mesh) => !(mesh.parent instanceof SkinnedMesh));
    for (const skin of skins) {
      const shipped: unknown = skin.userData.shippedGeo;
      const shape = hullGeometry(shipped instanceof BufferGeometry ? shipped : skin.geometry);
      this.addHull(skin, shape, this.ink);
      // What casts no shadow is eyes and sparks, within the outline of the rest.
      if (this.halo && skin.castShadow) this.addHull(skin, shape, this.halo);
    }
  }

  /** `overScenery`: the hull wipes out the depth of whatever stands in front, so the whole creature shows. */
  show(shown: boolean, overScenery: boolean): void {
    for (const hull of this.hulls) hull.visible = shown;
    if (this.hatHull) this.hatHull.visible = shown;
    this.ink.depthFunc = overScenery ? AlwaysDepth : LessEqualDepth;
  }

  /** One line round the whole hat, however many pieces it has. */
  private surroundHat(hat: Object3D | undefined): void {
    const pieces = hat ? meshesIn(hat).filter((mesh) => !this.isLine(mesh)) : [];
    if (pieces.length === 0 || hat?.getObjectByName('contour')) return;
    const hull = new Mesh(hatHullOf(pieces), this.ink);
    setFields(hull, { name: 'contour', renderOrder: this.order });
    hull.onBeforeRender = fitScreen;
    pieces[0].parent?.add(hull);
    this.hatHull = hull;
  }

  private isLine({ material }: Mesh): boolean {
    return material === this.ink || material === this.halo;
  }

  private addHull(skin: SkinnedMesh, shape: BufferGeometry, line: ShaderMaterial): void {
    const hull = new SkinnedMesh(shape, line);
    hull.bind(skin.skeleton, skin.bindMatrix);
    const renderOrder = this.order - (line === this.halo ? ORDER_STEP : 0);
    setFields(hull, { name: 'contour', renderOrder, boundingSphere: skin.boundingSphere });
    hull.onBeforeRender = fitScreen;
    skin.add(hull);
    this.hulls.push(hull);
  }
}

function lineMaterial(tone: Color, boldness: number): ShaderMaterial {
  return new ShaderMaterial({
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    uniforms: { uReach: reach, uBoldness: { value: boldness }, uTone: { value: tone } },
    side: BackSide,
    transparent: true,
  });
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
  const { x: width, y: height } = renderer.getSize(reach.value);
  const distance = -place.setFromMatrixPosition(this.matrixWorld).applyMatrix4(camera.matrixWorldInverse).z;
  const unitPixels = (height * camera.projectionMatrix.elements[5]) / (2 * Math.max(1, distance));
  const pixels = clamp(WIDTH.perUnitPixel * unitPixels - WIDTH.less, WIDTH.least, WIDTH.most);
  reach.value.set((2 * pixels) / width, (2 * pixels) / height);
}

const VERTEX = /* glsl */ `
#include <common>
#include <skinning_pars_vertex>
uniform vec2 uReach;
uniform float uBoldness;

// Set back, the line shows round the creature and its limbs, not round every tuft. It stays above the floor.
const float SET_BACK = 7.0, LOWEST = 3.0;

void main() {
  #include <beginnormal_vertex>
  #include <skinbase_vertex>
  #include <skinnormal_vertex>
  #include <begin_vertex>
  #include <skinning_vertex>
  vec3 world = (modelMatrix * vec4(transformed, 1.0)).xyz;
  vec3 sight = normalize(world - cameraPosition);
  world += sight * min(SET_BACK, (world.y - LOWEST) / max(0.1, -sight.y));

  vec3 outward = normalize(mat3(modelMatrix) * objectNormal);
  vec2 onScreen = (mat3(viewMatrix) * (outward - sight * dot(outward, sight))).xy;
  gl_Position = projectionMatrix * viewMatrix * vec4(world, 1.0);
  gl_Position.xy += onScreen / max(length(onScreen), 0.25) * uReach * uBoldness * gl_Position.w;
}`;

const FRAGMENT = /* glsl */ `
uniform vec3 uTone;
void main() {
  gl_FragColor = vec4(uTone, 1.0);
  #include <colorspace_fragment>
}`;
