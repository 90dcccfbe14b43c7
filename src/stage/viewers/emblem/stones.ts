// Cut gems and crystals. Their facets are lit once, into the vertex colours.
import {
  type BufferGeometry,
  Color,
  Float32BufferAttribute,
  LatheGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { fract } from '../../../game/core/numbers';
import { outlineOf, type Point, UP } from './outlines';

/**
 * Turns profiles round the upright axis into stones with flat facets and bakes one fixed light
 * into their vertex colours. cutGem and crystalShard only choose a profile, and faceted does the
 * shading. setGem turns, sizes and places a finished gem, which therefore carries its light and
 * dark facets along.
 */
const LIGHT = new Vector3(-0.4, 0.8, 0.6).normalize();
const WHITE = new Color('#ffffff');
const GLINT_FROM = 0.82;

/** Upright: the point below, the table on top. `table` is a share of the width, `crown` one of the height. */
export function cutGem(
  width: number,
  height: number,
  colour: string,
  { table, crown }: Readonly<Record<'table' | 'crown', number>>,
): BufferGeometry {
  const top = crown * height;
  // Runs from the bottom point to the middle of the top. With width and height 1, table 0.7 and
  // crown 0.35, the stone narrows to 0.7 at height 0.2625 and is flat from 0.434 inwards.
  const profile: Point[] = [
    [0, -height],
    [width, 0],
    [table * width, 0.75 * top],
    [0.62 * table * width, top],
    [0, top],
  ];
  return faceted(profile, 8, colour, 0.3);
}

export function crystalShard(width: number, height: number, colour: string, top = 0.5): BufferGeometry {
  const profile: Point[] = [
    [0, -height],
    [width, -0.25 * height],
    [width, 0.35 * height],
    [0, (top + 0.5) * height],
  ];
  return faceted(profile, 6, colour, 0.25);
}

/** Its table faces the viewer. */
export function setGem([x, y]: Point, z: number, colour: string, size: number): BufferGeometry {
  return cutGem(1, 1, colour, { table: 0.7, crown: 0.35 })
    .rotateX(UP)
    .scale(size, size, size)
    .translate(x, y, z);
}

export function gemCollar([x, y]: Point, z: number, radius: number): BufferGeometry {
  return new TorusGeometry(radius, 0.22 * radius, 8, 24).translate(x, y, z);
}

function faceted(profile: Point[], segments: number, colour: string, jitter: number): BufferGeometry {
  // Without an index no two triangles share a vertex, so the normals computed next are flat for
  // each facet.
  const body = new LatheGeometry(outlineOf(profile), segments).toNonIndexed();
  body.computeVertexNormals();
  const { normal } = body.attributes;
  const colours: number[] = [];
  // The three vertices of a triangle have one normal, so the first speaks for all.
  for (let vertex = 0; vertex < normal.count; vertex += 3) {
    const lit = Math.max(0, new Vector3().fromBufferAttribute(normal, vertex).dot(LIGHT));
    // Noise from the vertex number alone: the same stone gets the same grain whenever it is built.
    const grain = fract(Math.abs(Math.sin(vertex * 12.9898) * 43_758.5453));
    // Goes from 0.32 on the dark side to 1.27 in full light, and a jitter of 0.3 moves it by up to
    // 0.18 either way.
    const facet = new Color(colour).multiplyScalar(0.32 + 0.95 * lit + (grain - 0.5) * jitter * 1.2);
    if (lit > GLINT_FROM) facet.lerp(WHITE, (lit - GLINT_FROM) * 2.2);
    colours.push(...facet, ...facet, ...facet);
  }
  return body.setAttribute('color', new Float32BufferAttribute(colours, 3));
}
