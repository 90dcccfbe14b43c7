// The creature on a platform that the host has drawn, or on a podium of its own. An evolving creature
// instead grows to the height of the art that it replaces.
import { type Object3D, Vector3 } from 'three';
import { messageOf, report } from '../../../../game/core/report';
import { meshesIn } from '../../../kit3d/models/resources';
import {
  collectVertices,
  type ProjectedBounds,
  pickStillPose,
  projectBounds,
  type StillPose,
  stillCamera,
  stillFraming,
} from '../../../kit3d/still-light';
import { FIGURE_FIELDS, type FigureBox, joined, PLATFORM_FIELDS } from '../../protocol/framing';
import type { Figure } from '../figure';
import type { IdleLife } from '../idle-life';
import type { CreatureView, Framing } from '../view';
import {
  centreAndProfile,
  FIT_MARGINS,
  type FootprintProfile,
  fitFootprint,
  footprintProfile,
  measureFootprint,
  platformCamera,
  platformEllipse,
  type ScreenEllipse,
} from './footprint';
import { evolvingShare, platformShare } from './growth';
import type { Podium } from './podium';

interface Stander {
  readonly figure: Figure;
  readonly profile: FootprintProfile;
}

/**
 * Survives only where `matchArtHeight` gives up, since that method corrects the scale to the art
 * whatever it started from.
 */
const EVOLVE_FACTOR = 1.14;
const ART_HEIGHT = { least: 0.02, most: 1.2, rounds: 4, stride: 2 };
/**
 * These moments never coincide with the sixteen of the fit: the first lies at 0.37 / 9 = 0.041 of
 * the clip, between 0 and 1 / 16 = 0.0625.
 */
const AUDIT_SAMPLING = { frames: 9, offset: 0.37, vertices: 2500 };

/** The first figure is the creature; a second one is what it evolves into. */
export async function frameOnPlatform(
  view: CreatureView,
  figures: readonly Figure[],
  life: IdleLife,
): Promise<Framing> {
  // Before any fit: sampling yields world positions, so a root already scaled would spoil the
  // profile. It also shifts each figure over the middle of its footprint.
  const standers: Stander[] = [];
  for (const figure of figures)
    standers.push({ figure, profile: await centreAndProfile(figure, life.gestures) });
  const pose = pickStillPose(figures[0].normaliser, figures[0].idle);
  // Sampling has stopped every clip, so idling has to be started again.
  for (const figure of figures) figure.startIdle();
  const podium = view.query.mode === 'podium' ? await raisePodium(view, figures[0]) : null;
  return new PlatformFraming(view, standers, life, pose, podium);
}

class PlatformFraming implements Framing {
  private readonly stillBox: FigureBox;
  private readonly firstMoment: readonly Vector3[];
  private reportedBox = '';

  constructor(
    private readonly view: CreatureView,
    private readonly standers: readonly Stander[],
    private readonly life: IdleLife,
    pose: StillPose,
    private readonly podium: Podium | null,
  ) {
    const bounds = projectBounds(stillCamera(), pose.pts);
    this.stillBox = asShares(bounds, stillFraming(bounds));
    this.firstMoment = pose.raw;
  }

  get decor(): Object3D | null {
    return this.podium?.group ?? null;
  }

  /**
   * The camera comes first, as the podium and the footprint fit both project through it. The box
   * is reported last because it reads the scale set here.
   */
  fit(width: number, height: number, pull: number): void {
    const { camera, platform, query } = this.view;
    const ellipse = platformEllipse(width, height, platform);
    platformCamera(camera, width / height, ellipse);
    this.podium?.place(camera, ellipse);
    for (const { figure, profile } of this.standers) {
      const { k } = this.fitOf(ellipse, profile);
      figure.root.scale.setScalar(k * platformShare(figure.form) * pull * (query.evolve ? EVOLVE_FACTOR : 1));
      if (query.evolve) this.matchArtHeight(figure, evolvingShare(figure.form, query.evolve.to));
    }
    if (query.mode === 'podium') this.reportBox();
  }

  /** Measures again at other moments than the fit has seen. */
  audit(): object {
    const { camera, canvas, platform } = this.view;
    const [{ figure, profile }] = this.standers;
    const ellipse = platformEllipse(canvas.clientWidth, canvas.clientHeight, platform);
    const samples = [...figure.moments(['idle', 'walk', ...this.life.gestures], AUDIT_SAMPLING)].flat();
    figure.startIdle();
    // Measured at a scale of 1, because the samples are world positions that already carry the
    // root's scale. The `k` returned is that whole scale, shares included, and not the one that
    // the fit found.
    return {
      ...measureFootprint(camera, ellipse, footprintProfile(samples), 1),
      k: figure.root.scale.x,
      limit: this.fitOf(ellipse, profile).limit,
      stageFill: platformShare(figure.form),
      rho: profile.rho,
      height: profile.bins.at(-1)?.[0],
      ellipse,
      samples: samples.length / AUDIT_SAMPLING.frames,
    };
  }

  private fitOf(ellipse: ScreenEllipse, profile: FootprintProfile) {
    return fitFootprint(
      this.view.camera,
      ellipse,
      profile,
      this.life.calm ? FIT_MARGINS.fill : FIT_MARGINS.livelyFill,
    );
  }

  /**
   * Works in shares of the canvas height: a still box 0.8 high in an image 0.5 high, at a share of
   * 0.9, asks for 0.36. Without an image box it asks for 0, and the scale from the footprint
   * stays.
   */
  private matchArtHeight(figure: Figure, share: number): void {
    const { camera, imageBox, world } = this.view;
    const wanted = (this.stillBox.y1 - this.stillBox.y0) * (imageBox?.h ?? 0) * share;
    if (!(wanted > ART_HEIGHT.least && wanted < ART_HEIGHT.most)) return;
    // The outline, not the box around it, whose corners would make the model look smaller than the art.
    // A running morph's swell is left out.
    const points = collectVertices(figure.normaliser, ART_HEIGHT.stride);
    const rescale = (factor: number): void => {
      for (const point of points) point.multiplyScalar(factor);
    };
    rescale(1 / world.scale.x);
    // With perspective, size on screen does not grow in step with scale, so one correction is not
    // enough. If 0.3 is measured where 0.36 is wanted, points and root both grow by 1.2, and the
    // next round corrects what is left.
    for (let round = 0; round < ART_HEIGHT.rounds; round++) {
      const { y0, y1 } = projectBounds(camera, points);
      const measured = (y1 - y0) / 2;
      if (!(measured > 1e-6)) return;
      rescale(wanted / measured);
      figure.root.scale.multiplyScalar(wanted / measured);
    }
  }

  /** Lets the host move its still to where the model stands. */
  private reportBox(): void {
    const { camera, platform, send } = this.view;
    const { scale } = this.standers[0].figure.root;
    // The root's scale is applied but not its turn, so the box does not change while the player
    // turns the creature.
    const points = this.firstMoment.map((point) => new Vector3().multiplyVectors(point, scale));
    const live = asShares(projectBounds(camera, points));
    const key = joined(live, FIGURE_FIELDS, 3);
    if (key === this.reportedBox) return;
    this.reportedBox = key;
    send('box', {
      live,
      still: this.stillBox,
      plat: PLATFORM_FIELDS.map((field) => Number(platform[field].toFixed(3))),
    });
  }
}

/**
 * Loaded only in podium mode. On failure the host is told and the creature stands without one; as
 * the podium is built before anything joins the scene, a failed import or build leaves the scene
 * as it was.
 */
async function raisePodium(view: CreatureView, figure: Figure): Promise<Podium | null> {
  try {
    const { Podium } = await import('./podium');
    const podium = new Podium(view.keyLight);
    view.scene.add(podium.group, view.keyLight.target);
    view.renderer.shadowMap.enabled = true;
    for (const mesh of meshesIn(figure.model)) mesh.castShadow = true;
    return podium;
  } catch (error) {
    report('viewer.podium', error);
    view.send('podium', { ok: false, why: messageOf(error) });
    return null;
  }
}

/**
 * Device coordinates run from -1 to 1 with y upwards, shares from 0 to 1 with y downwards, so the
 * two y bounds change places: a top of 0.6 becomes `y0` = 0.2, a bottom of -0.8 becomes `y1` =
 * 0.9.
 */
function asShares({ x0, x1, y0, y1 }: ProjectedBounds, { s, ox, oy } = { s: 1, ox: 0, oy: 0 }): FigureBox {
  return {
    x0: (x0 * s + ox + 1) / 2,
    x1: (x1 * s + ox + 1) / 2,
    y0: (1 - (y1 * s + oy)) / 2,
    y1: (1 - (y0 * s + oy)) / 2,
  };
}
