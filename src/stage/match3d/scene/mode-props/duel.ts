// Duels and practice: the ring in the middle of the floor, and a mark where each fighter starts, until the fight is on.

import {
  AdditiveBlending,
  type CanvasTexture,
  CircleGeometry,
  Group,
  type MeshBasicMaterial,
  PlaneGeometry,
  RingGeometry,
} from 'three';
import { clamp01, TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { mergeAll } from '../../../kit3d/geometry';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { plateArena } from '../../looks';
import { groupedBy, laidFlat, markMaterial, markMesh } from '../../scenery/sprites';
import { paintedTexture } from '../../scenery/textures';
import type { ModeDressing, ModeMotion, PropYard } from './prop-yard';

const SPAWN_COLORS = { own: 0x4ade80, other: 0xff6a5a };
/** Seconds of the fight. */
const SPAWN_FADE = { after: 0.2, seconds: 0.8 };
/**
 * Side of the square canvas in pixels. Radii in the tables below count from its centre, so they
 * must stay under 256; the widest, 246, leaves a margin of 10.
 */
const RING_PICTURE = 512;
/**
 * Painted in this order, so the light band from 222 to 238 lies on the dark one from 214 to 246
 * and leaves 8 pixels of it showing on either side.
 */
const RING_BANDS = [
  { inner: 214, outer: 246, style: 'rgba(70,58,44,0.92)' },
  { inner: 222, outer: 238, style: 'rgba(176,150,108,0.9)' },
  { inner: 150, outer: 156, style: 'rgba(70,58,44,0.8)' },
  { inner: 0, outer: 10, style: 'rgba(176,150,108,0.8)' },
];
const RING_TICKS = 24;
/**
 * Corners around (0, -226), which puts the diamond across the wide outer band.
 */
const DIAMOND = [
  [0, -246],
  [14, -226],
  [0, -206],
  [-14, -226],
];

export const dressDuel: ModeDressing = (yard) => {
  const { state, painted, look } = yard.site;
  // An unpainted floor has no plate here, so it gets the ring in the picture's own colours plus
  // the clutter further down. A painted plate gets a ring only if it names a colour for it, and no
  // clutter.
  const plate = painted ? plateArena(look.id) : undefined;
  if (!plate || plate.ring !== undefined) {
    // The square is 0.615 of the shorter side. With a side of 1000 it measures 615, and the outer
    // band, at 246 of 256 pixels, ends about 295 from the centre.
    const size = 2.05 * 0.3 * Math.min(state.W, state.H);
    const material = markMaterial(
      { map: duelRingTexture(), color: plate?.ring ?? 0xffffff, opacity: plate ? 0.5 : 0.88 },
      3,
    );
    yard.group.add(
      markMesh(laidFlat(new PlaneGeometry(size, size), state.W / 2, state.H / 2, 0.9), material, 2),
    );
  }
  // A tutorial gets no marks, and then the duel has nothing to update per frame.
  const motion = state.rules?.tutorial ? undefined : addSpawnMarks(yard);
  if (!plate)
    yard.scatter({
      names: ['clutter_pebbles', 'clutter_moss'],
      count: 30,
      area: yard.inset(60),
    });
  return motion;
};

/** They would pass for the warnings of attacks, so they fade as soon as the fight's own time runs. */
function addSpawnMarks({ site, group }: PropYard): ModeMotion {
  const spawns = new Group();
  group.add(spawns);
  const marks: { material: MeshBasicMaterial; opacity: number }[] = [];
  // Fighters are read once, while the scene is built, so the marks stay at the starting places
  // when the fighters walk off.
  const present = site.state.fighters.filter((fighter) => !fighter.dormant);
  // Grouping by colour lets all marks of one colour share two meshes, one of discs and one of
  // rings, however many fighters there are.
  for (const [color, fighters] of groupedBy(present, ({ idx }) =>
    idx === heroRef.i ? SPAWN_COLORS.own : SPAWN_COLORS.other,
  )) {
    const discs = fighters.map(({ x, y }) => laidFlat(new CircleGeometry(58, 40), x, y, 1));
    // The ring runs from 54 to 62 and so straddles the disc's edge at 58. It lies 0.05 higher,
    // which keeps the two from sharing a plane.
    const rings = fighters.map(({ x, y }) => laidFlat(new RingGeometry(54, 62, 40), x, y, 1.05));
    for (const [shapes, opacity] of [
      [discs, 0.2],
      [rings, 0.6],
    ] as const) {
      const material = markMaterial({ color, opacity, blending: AdditiveBlending });
      // The full opacity is kept beside the material because the update scales from it. Scaling
      // the material's current value would compound from frame to frame.
      marks.push({ material, opacity });
      spawns.add(markMesh(mergeAll(shapes), material, 3));
    }
  }
  return {
    update() {
      // Full until 0.2 s of fight time, half at 0.6 s and gone from 1 s on, when the whole group
      // is hidden and costs no drawing.
      const shown = 1 - clamp01((site.state.t - SPAWN_FADE.after) / SPAWN_FADE.seconds);
      spawns.visible = shown > 0;
      for (const { material, opacity } of marks) material.opacity = opacity * shown;
    },
  };
}

function duelRingTexture(): CanvasTexture {
  const texture = paintedTexture(RING_PICTURE, RING_PICTURE, (context) => {
    context.translate(RING_PICTURE / 2, RING_PICTURE / 2);
    for (const { inner, outer, style } of RING_BANDS) {
      context.beginPath();
      context.arc(0, 0, outer, 0, TAU);
      // The inner circle runs the other way round, so the default winding rule leaves it as a
      // hole. With an inner radius of 0 the band becomes a full dot.
      context.arc(0, 0, inner, TAU, 0, true);
      context.fillStyle = style;
      context.fill();
    }
    drawTicks(context);
    drawDiamonds(context);
  });
  texture.anisotropy = 4;
  return texture;
}

function drawTicks(context: CanvasRenderingContext2D): void {
  setFields(context, { strokeStyle: 'rgba(70,58,44,0.9)', lineWidth: 6, lineCap: 'round' });
  for (let tick = 0; tick < RING_TICKS; tick++) {
    context.beginPath();
    context.moveTo(158, 0);
    // Ticks stand 15 degrees apart. Every sixth, on the axes, is shorter and ends at 176 instead
    // of 190.
    context.lineTo(tick % 6 === 0 ? 176 : 190, 0);
    context.stroke();
    // The 24 turns add up to a full circle, so the context is back at its starting angle when the
    // diamonds are drawn.
    context.rotate(TAU / RING_TICKS);
  }
}

function drawDiamonds(context: CanvasRenderingContext2D): void {
  context.fillStyle = 'rgba(214,176,98,0.95)';
  // An eighth of a turn first puts the four diamonds on the diagonals, between the short ticks.
  context.rotate(TAU / 8);
  for (let diamond = 0; diamond < 4; diamond++) {
    context.beginPath();
    // On an empty path the first lineTo only sets the starting point, and fill closes the outline
    // by itself.
    for (const [x, y] of DIAMOND) context.lineTo(x, y);
    context.fill();
    context.rotate(TAU / 4);
  }
}
