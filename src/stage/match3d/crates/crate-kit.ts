// What the three crate models are built from: painted parts merged into one geometry, cracks, and one gem.

import {
  BoxGeometry,
  BufferAttribute,
  type BufferGeometry,
  CanvasTexture,
  Color,
  Euler,
  MeshBasicMaterial,
  type Object3D,
  OctahedronGeometry,
  PlaneGeometry,
  SRGBColorSpace,
  type Texture,
  Vector3,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { clamp01 } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { inkLine, mergeAll, withInk } from '../../kit3d/geometry';
import { pinResource } from '../../kit3d/models/resources';
import type { CrateStage, CrateWear } from './crate-state';

export type Triple = readonly [x: number, y: number, z: number];

/** One colour, or the tones of a lit thing: from what looks down to what looks up. */
type Paint = number | readonly number[];

/** How a crate takes blows: its squash and shake at a full kick, and by stage its lean and how far it sinks. */
export interface Bearing {
  squash: number;
  shake: number;
  lean: Readonly<Record<CrateStage, number>>;
  sink: number;
}

export const SIDES = [-1, 1] as const;
export const CORNERS = SIDES.flatMap((x) => SIDES.map((z) => [x, z] as const));
export const FACES = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

const LEAST_ROUNDING = 0.8;
const CRACK_PIXELS = 128;
/** One bold wedge for each weight, as corners on the picture. The heavy one comes on top of the light one. */
const CRACKS = {
  light: [
    [18, 0],
    [44, 0],
    [34, 28],
    [52, 46],
    [38, 70],
    [46, 104],
    [24, 70],
    [35, 48],
    [16, 30],
  ],
  heavy: [
    [128, 84],
    [128, 112],
    [102, 98],
    [86, 114],
    [58, 84],
    [84, 97],
    [100, 80],
    [92, 34],
    [112, 80],
  ],
} as const;
const CRACK_PAINT = {
  strokeStyle: '#160c2c',
  fillStyle: '#f3e8ff',
  lineWidth: 8,
  lineJoin: 'round',
} as const;
/** For its radius. */
const GEM_INK = 0.14;
const GEM_LIGHT = new Vector3(-0.5, 0.75, 0.43);
const DARKEST_FACET = 0.22;

const crackTextures: Partial<Record<'light' | 'heavy', Texture>> = {};
const tilt = new Euler();
const tone = new Color();
const nextTone = new Color();

export class PaintedModel {
  private readonly parts: BufferGeometry[] = [];

  part(shape: BufferGeometry, [x, y, z]: Triple, paint: Paint): this {
    const part = (shape.index ? shape.toNonIndexed() : shape).translate(x, y, z);
    const { normal } = part.attributes;
    const colours = new Float32Array(3 * normal.count);
    for (let corner = 0; corner < normal.count; corner++)
      toneOf(paint, normal.getY(corner)).toArray(colours, 3 * corner);
    this.parts.push(part.deleteAttribute('uv').setAttribute('color', new BufferAttribute(colours, 3)));
    return this;
  }

  box(size: Triple, centre: Triple, paint: Paint, rounding = 0): this {
    const radius = Math.min(rounding, ...size.map((side) => side / 2.2));
    return this.part(
      radius < LEAST_ROUNDING ? new BoxGeometry(...size) : new RoundedBoxGeometry(...size, 1, radius),
      centre,
      paint,
    );
  }

  /** A part that brings its own colours. */
  painted(part: BufferGeometry): this {
    this.parts.push(part);
    return this;
  }

  /** What `build` puts on the +z face is repeated on all four, in quarter turns. */
  aroundFour(build: (face: PaintedModel, quarter: number) => void): this {
    for (let quarter = 0; quarter < 4; quarter++) {
      const face = new PaintedModel();
      build(face, quarter);
      this.parts.push(...face.parts.map((part) => part.rotateY((quarter * Math.PI) / 2)));
    }
    return this;
  }

  /** With a line of this width round each part; none for 0. */
  merged(ink = 0): BufferGeometry {
    return mergeAll(ink > 0 ? this.parts.flatMap((part) => [part, inkLine(part, ink)]) : this.parts);
  }
}

function toneOf(paint: Paint, up: number): Color {
  if (typeof paint === 'number') return tone.set(paint);
  const place = clamp01((up + 1) / 2) * (paint.length - 1);
  const lower = Math.floor(place);
  return tone.set(paint[lower]).lerp(nextTone.set(paint[Math.ceil(place)]), place - lower);
}

/** An octahedron of radius 1. */
export function gemGeometry(): BufferGeometry {
  return withInk(facetted(new OctahedronGeometry(1)), GEM_INK);
}

/** Flat facets with their light painted on, so that a stone reads as cut even when it glows. */
export function facetted(shape: BufferGeometry): BufferGeometry {
  const stone = (shape.index ? shape.toNonIndexed() : shape).deleteAttribute('uv');
  stone.computeVertexNormals();
  const { normal } = stone.attributes;
  const facet = new Vector3();
  const shades = Float32Array.from({ length: 3 * normal.count }, (_, index) => {
    const light = facet.fromBufferAttribute(normal, Math.floor(index / 3)).dot(GEM_LIGHT);
    return Math.max(DARKEST_FACET, 0.34 + 0.66 * light);
  });
  return stone.setAttribute('color', new BufferAttribute(shades, 3));
}

export function gemMaterial(): MeshBasicMaterial {
  return new MeshBasicMaterial({ vertexColors: true, toneMapped: false });
}

interface CrackPlaces {
  width: number;
  /** Of the planes on the sides, and of their middle over the floor. */
  height: number;
  centreHeight: number;
  /** Of a side from the crate's middle. */
  distance: number;
  lidHeight: number;
}

/** One plane on each side and one on the lid, which is what the match's steep camera sees most of. */
export function crackPlanes({
  width,
  height,
  centreHeight,
  distance,
  lidHeight,
}: CrackPlaces): BufferGeometry {
  const sides = FACES.map((_, quarter) =>
    new PlaneGeometry(width, height).translate(0, centreHeight, distance).rotateY((quarter * Math.PI) / 2),
  );
  return mergeAll([
    ...sides,
    new PlaneGeometry(width, width).rotateX(-Math.PI / 2).translate(0, lidHeight, 0),
  ]);
}

export function crackMaterial(weight: 'light' | 'heavy', tint = 0xffffff): MeshBasicMaterial {
  crackTextures[weight] ??= pinResource(drawCrack(CRACKS[weight]));
  return new MeshBasicMaterial({
    map: crackTextures[weight],
    color: tint,
    transparent: true,
    alphaTest: 0.05,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -2,
  });
}

/** Squashes, shakes, leans and sinks a crate that stands on (x, y). `phase` keeps neighbours out of step. */
export function poseCrate(
  body: Object3D,
  {
    x,
    y,
    rot = 0,
    scale,
    phase,
    leanTo,
  }: { x: number; y: number; rot?: number; scale: number; phase: number; leanTo: number },
  { kick, stage }: CrateWear,
  bearing: Bearing,
  clock: number,
): void {
  const lean = bearing.lean[stage];
  const widening = scale * (1 + 0.1 * kick);
  body.scale.set(widening, scale * (1 - bearing.squash * kick), widening);
  body.position.set(
    x + bearing.shake * kick * kick * Math.sin(90 * clock + phase),
    stage === 2 ? -bearing.sink : 0,
    y,
  );
  body.quaternion.setFromEuler(tilt.set(Math.cos(leanTo) * lean, -rot, Math.sin(leanTo) * lean));
}

function drawCrack(corners: readonly (readonly [number, number])[]): Texture {
  const canvas = setFields(document.createElement('canvas'), {
    width: CRACK_PIXELS,
    height: CRACK_PIXELS,
  });
  const pen = canvas.getContext('2d');
  if (pen) {
    setFields(pen, CRACK_PAINT).beginPath();
    for (const [x, y] of corners) pen.lineTo(x, y);
    pen.closePath();
    pen.stroke();
    pen.fill();
  }
  return setFields(new CanvasTexture(canvas), { colorSpace: SRGBColorSpace });
}
