// Stands landmarks by the map's rules, and remembers the sites that later searches keep away from.
import { pow } from '../../../../game/core/exact-math';
import type { Circle } from '../../../../game/sim';
import type { GroundPoint } from '../../../kit3d/geometry';
import { compositionString, type FloorShapeEntry, type MapComposition } from './compositions';
import { type ScatterDraft, stand, TURN } from './draft';
import { apart } from './field';

/** What a site must keep clear of. */
interface SiteRules {
  edgeWeight: number;
  coverGap: number;
  spawnGap: number;
}

interface SiteSearch {
  tries: number;
  /** From this try on the search takes what it has, or else lowers its demands. */
  relaxFrom?: number;
  draw(): GroundPoint;
  /** Nothing for a site that will not do. */
  score(site: GroundPoint, relaxed: boolean): number | undefined;
}

const LANDMARK_SIZE = 165;
const COVER_GAP = 96;
/** Mushrooms and columns are the costly landmarks. */
const COSTLY_CAP = { high: 11, medium: 9, low: 6 };
const USUAL_CAP = 99;

export class Composer {
  readonly letters: string;
  /** Sites of the signature, the arch, the groups and the stories. */
  readonly anchors: GroundPoint[] = [];
  /** The middle floor shapes. */
  readonly discs: Circle[] = [];
  private landmarksLeft: number;

  constructor(
    readonly draft: ScatterDraft,
    readonly composition: MapComposition,
    readonly shapes: readonly FloorShapeEntry[],
  ) {
    this.letters = compositionString(composition);
    this.landmarksLeft = /[mk]/.test(composition.protos) ? COSTLY_CAP[draft.tier] : USUAL_CAP;
  }

  /** The map's first landmark stands in for a letter that it lacks. */
  code(letter: string): number {
    return Math.max(0, this.letters.indexOf(letter));
  }

  /** Among the map's own landmarks and low props only; -1 when it is not one of them. */
  ownCode(letter: string): number {
    return (this.composition.protos + this.composition.low).indexOf(letter);
  }

  randomProto(): number {
    return Math.floor(this.draft.rng() * this.composition.protos.length);
  }

  /** Leaves a gap where it does not fit. Landmarks are smaller toward the camera, where they would hide more. */
  landmark(at: GroundPoint, k: number, scale: number, rot?: number, coverGap = COVER_GAP): void {
    const { field, rng } = this.draft;
    const w = LANDMARK_SIZE * Math.min(scale, 1 + 2.1 * pow(Math.max(0, 1 - at.y / field.H), 1.1));
    const rules = { edgeWeight: 0.2, coverGap: Math.max(coverGap, w / 2), spawnGap: 150 + w / 4 };
    if (!this.suits(at, rules) || field.crowded(at)) return;
    const piece = {
      kind: 'lm',
      k,
      x: at.x,
      y: at.y,
      w,
      rot: rot ?? rng() * TURN,
      c: 0.88 + 0.2 * rng(),
    } as const;
    if (this.landmarksLeft-- > 0) stand(this.draft, piece);
  }

  suits(site: GroundPoint, { edgeWeight, coverGap, spawnGap }: SiteRules): boolean {
    const { field } = this.draft;
    return (
      field.edgeWeight(site) >= edgeWeight &&
      !field.central(site) &&
      !field.spawnWithin(site, spawnGap) &&
      field.free(site) &&
      !field.nearCover(site, coverGap)
    );
  }

  /** The site with the highest score, which becomes an anchor. */
  anchor({ tries, relaxFrom = tries, draw, score }: SiteSearch): GroundPoint | undefined {
    let best: { site: GroundPoint; score: number } | undefined;
    for (let attempt = 0; attempt < tries; attempt++) {
      const site = draw();
      const relaxed = attempt >= relaxFrom;
      if (relaxed && best) break;
      const earned = score(site, relaxed);
      if (earned !== undefined && (!best || earned > best.score)) best = { site, score: earned };
    }
    if (best) this.anchors.push(best.site);
    return best?.site;
  }

  toNearestAnchor(site: GroundPoint): number {
    return Math.min(1e9, ...this.anchors.map((anchor) => apart(anchor, site)));
  }

  /** To the rim of the nearest middle shape, at most 900. */
  toNearestDisc(site: GroundPoint): number {
    return Math.min(900, ...this.discs.map((disc) => apart(disc, site) - disc.r));
  }
}
