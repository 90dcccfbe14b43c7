// Plays moves on the game's own stage, with its creatures and zone layer, and copies chosen frames onto a sheet.
import { Mesh, MeshBasicMaterial, PlaneGeometry, Vector3 } from 'three';
import { randomStream } from '../../src/game/core/rng';
import type { SpeciesId } from '../../src/game/rules/creatures';
import type { Point } from '../../src/game/sim';
import { heroRef } from '../../src/stage/kit3d/page/hero-ref';
import type { QualityTier } from '../../src/stage/kit3d/quality/tiers';
import { Stage } from '../../src/stage/kit3d/stage';
import { effectAtlas, groundMatter } from '../../src/stage/match3d/effects';
import {
  EffectsDriver,
  FRAME,
  type Move,
  stageMove,
} from '../../src/stage/match3d/effects/testing/effects-driver';
import { FighterView } from '../../src/stage/match3d/fighters/fighter-view';
import { arenaGrade, arenaLook } from '../../src/stage/match3d/looks';
import { ZoneLayer } from '../../src/stage/match3d/scene/zones';
import { goHome, homeOf } from './homes';

export interface Strip {
  species: SpeciesId;
  move: Move;
  /** Plain, or the arena of the species' own element, where its attacks are hardest to see. */
  ground: keyof typeof PLAIN_GROUNDS | 'home';
  aim: number;
  tier: QualityTier;
  /** As the dummy's player sees it. */
  foe: boolean;
}

export const CELL = { width: 250, height: 150 } as const;
const PLAIN_GROUNDS = { bright: 0xe3c584, dark: 0x2c2a3a } as const;
const PLAIN_LOOK = 'canyons';
const PITCH = (62 * Math.PI) / 180;
/** Seconds of the frames shown, the dummy's distance, and the width in view. */
const ATTACK = { seconds: [0.14, 0.3, 0.5, 0.9], distance: 290, width: 460 } as const;
/**
 * Must list as many seconds as ATTACK, since `drawSheet` takes the width of a strip from ATTACK
 * alone. They must rise, because the clock of a strip only runs forward.
 */
const SUPER = { seconds: [0.47, 0.75, 1.25, 2], distance: 300, width: 800 } as const;

const stages = new Map<QualityTier, Stage>();
/** Called only when the next strip stands, so that the shaders they share stay compiled. */
let freeLastStrip: (() => void) | undefined;

export async function drawSheet(
  sheet: HTMLCanvasElement,
  strips: readonly Strip[],
  columns: number,
): Promise<void> {
  const stripWidth = CELL.width * ATTACK.seconds.length;
  sheet.width = columns * stripWidth;
  sheet.height = Math.ceil(strips.length / columns) * CELL.height;
  const context = sheet.getContext('2d');
  if (!context) return;
  await effectAtlas().ready;
  for (const [index, strip] of strips.entries()) {
    const left = (index % columns) * stripWidth;
    const top = Math.floor(index / columns) * CELL.height;
    // One strip at a time: they share the stage of their tier, `heroRef` and `Math.random`. The
    // missing pixel on each side leaves a thin line between the cells.
    await playStrip(strip, (canvas, frame) =>
      context.drawImage(canvas, left + frame * CELL.width, top, CELL.width - 1, CELL.height - 1),
    );
    context.font = 'bold 13px sans-serif';
    context.lineWidth = 3;
    // The outline goes first, so that the white letters lie on top of it and stay readable on
    // bright ground.
    context.strokeText(strip.species, left + 4, top + 14);
    context.fillStyle = '#fff';
    context.fillText(strip.species, left + 4, top + 14);
  }
}

async function playStrip(
  strip: Strip,
  keep: (canvas: HTMLCanvasElement, frame: number) => void,
): Promise<void> {
  const plan = strip.move === 'attack' ? ATTACK : SUPER;
  const stage = stageOf(strip.tier);
  // What belongs to the stage itself. Taken before the arena, floor, fighters and effects come in,
  // so that the clean-up at the end can tell them apart.
  const fixtures = new Set(stage.scene.children);
  const { state, input } = stageMove(strip.species, strip.move, strip.aim, plan.distance);
  // Set before the views are made, because they compare their slot with it to become `me` or
  // `foe`.
  heroRef.i = strip.foe ? 1 : 0;
  const home = strip.ground === 'home' ? await homeOf(stage, state.fighters[0].type) : undefined;
  const look = arenaLook(home?.look ?? PLAIN_LOOK);
  stage.setBiome(look, arenaGrade(look.id));
  const toMiddle = {
    x: (Math.cos(strip.aim) * plan.distance) / 2,
    y: (Math.sin(strip.aim) * plan.distance) / 2,
  };
  if (home) goHome(state, home, toMiddle);
  // Read after `goHome`, which has moved the fighters. For a plain ground it is simply halfway
  // between hero and dummy.
  const middle = { x: state.fighters[0].x + toMiddle.x, y: state.fighters[0].y + toMiddle.y };
  const floor = new Mesh(
    new PlaneGeometry(4000, 4000).rotateX(-Math.PI / 2),
    new MeshBasicMaterial({ color: PLAIN_GROUNDS[strip.ground === 'dark' ? 'dark' : 'bright'] }),
  );
  floor.visible = !home;
  const views = state.fighters.map(
    (fighter, slot) => new FighterView(slot, fighter, stage.sunDir, slot === heroRef.i ? 'me' : 'foe', 'foe'),
  );
  stage.scene.add(floor, ...views.map(({ root }) => root));
  // The models arrive later than their views, and a frame taken before that would lack them.
  while (views.some((view) => view.modelPending())) await new Promise((resume) => setTimeout(resume, 10));
  // Past the pop with which a fighter enters.
  for (const view of views)
    for (let left = 40; left > 0; left--)
      view.update(state.fighters[view.idx], state.fighters[view.idx], 0, FRAME);
  aimCamera(stage, middle, plan.width);
  stage.follow(new Vector3(middle.x, 0, middle.y));

  const driver = new EffectsDriver(state, stage.scene, strip.tier);
  const zones = state.sr2 ? new ZoneLayer(stage.scene, strip.tier) : undefined;
  driver.vfx.ground = groundMatter(look);
  driver.vfx.setView(stage.camera);
  // Comes after the floor, fighters and driver have been made, so that their materials are there
  // to compile.
  await stage.compileScene();
  if (zones) await stage.warmObject(await zones.rehearse([strip.species]));
  // Has to follow the compiling. three.js drops a shader program when the last material that uses
  // it is disposed, so freeing the old strip earlier would mean building the shared ones anew.
  freeLastStrip?.();
  const pageChance = Math.random;
  // The same stream from its start for each strip, so chance falls the same way whatever was drawn
  // before. Nothing is awaited until the real one is put back, so no other code of the page runs
  // on it.
  Math.random = randomStream(1);
  for (const [frame, second] of plan.seconds.entries()) {
    // The fight runs on from one shown moment to the next in steps of FRAME, without starting
    // again. A frame is taken at the first step that reaches its second, so it may lie just past
    // it.
    while (driver.clock < second) {
      driver.draw(driver.simulate([input]));
      zones?.update(state, driver.clock, FRAME, heroRef.i);
      for (const view of views)
        view.update(state.fighters[view.idx], state.fighters[view.idx], driver.clock, FRAME);
    }
    stage.render(driver.clock);
    // Copies at once, in the same task as the drawing, because a WebGL canvas need not keep its
    // picture any longer.
    keep(stage.canvas, frame);
  }
  Math.random = pageChance;
  // Takes out a home's arena too, but `freeLastStrip` does not dispose of it, since `homeOf` keeps
  // it for later strips.
  stage.scene.remove(...stage.scene.children.filter((child) => !fixtures.has(child)));
  freeLastStrip = () => {
    for (const part of [driver, zones, floor.geometry, floor.material, ...views]) part?.dispose();
  };
}

function stageOf(tier: QualityTier): Stage {
  const stage = stages.get(tier) ?? new Stage(document.createElement('canvas'), tier);
  stages.set(tier, stage);
  return stage;
}

function aimCamera({ camera }: Stage, middle: Point, width: number): void {
  const target = new Vector3(middle.x, 20, middle.y);
  camera.aspect = CELL.width / CELL.height;
  // `fov` is the full vertical angle in degrees, so dividing by 360 gives half of it in radians. A
  // width of 460 at 250 by 150 is 276 high, and a `fov` of 30 would put the camera about 515 away.
  const distance = width / camera.aspect / (2 * Math.tan((camera.fov * Math.PI) / 360));
  // Sine and cosine of one angle make a vector of length 1, so the scaling sets the exact distance
  // from the target.
  camera.position.set(0, Math.sin(PITCH), Math.cos(PITCH)).multiplyScalar(distance).add(target);
  camera.lookAt(target);
  camera.updateProjectionMatrix();
}
