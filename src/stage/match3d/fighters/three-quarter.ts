// From high above, wings and antlers of one who faces sideways are a mere edge, and one who faces away is only a back. So
// each is drawn turned a part of the way to the viewer, its head further than its body. The arrowhead on its ring tells
// the true direction.
import { clamp, smoothstep } from '../../../game/core/numbers';
import type { SpeciesId } from '../../../game/rules/creatures';
import { rateFromPerSecond, smoothK } from '../../kit3d/rates';
import { seenFacing } from './lean';

/** Angles are radians; those from facing the viewer, at 0, to facing away, at half a turn, are called turned. */
const BODY = { most: 0.52, from: 0.1, fully: 1.4, whileAttacking: 0.85 } as const;
/** One who walks away turns a little less, or it would seem to walk sideways. */
const BACK = { from: 1.7, fully: 2.7, share: 0.9 } as const;
/** The face is turned by this share of what it truly is, as far as a neck can. */
const FACE = { share: 0.45, neck: 1.2 } as const;
/** What spreads to both sides is not left edge-on: antlers turn further to the viewer, and so do wings, until from some
 * angle on they are shown from behind instead. */
const WIDE: { readonly [sp in SpeciesId]?: 'wings' | 'antlers' } = {
  gravemoth: 'wings',
  briarwing: 'wings',
  voidgale: 'wings',
  thornstag: 'antlers',
  voltstag: 'antlers',
};
const WINGS = { most: 0.75, behindFrom: 1.8, behindFully: 2.3, further: 0.4 } as const;
const ANTLERS = { share: 0.28, neck: 1.4 } as const;
/** One who faces straight away keeps its side until it clearly faces the other. */
const CHANGES_SIDE_AT = 0.25;
const RATE = rateFromPerSecond(8);

export class ThreeQuarterView {
  /** To the creature's left; the head's turn is beyond the body's. */
  body = 0;
  head = 0;
  private toItsRight = true;

  constructor(private readonly sp: SpeciesId) {}

  /** `facing` is the true direction over the ground. */
  step(facing: number, attacking: boolean, dt: number): void {
    const { away, right } = seenFacing(facing);
    if (Math.abs(right) > CHANGES_SIDE_AT) this.toItsRight = right > 0;
    const turned = Math.acos(clamp(-away, -1, 1));
    const body = bodyTurn(this.sp, turned) * (attacking ? BODY.whileAttacking : 1);
    const head = headTurn(this.sp, turned, body);
    const side = this.toItsRight ? -1 : 1;
    const k = smoothK(RATE, dt);
    this.body += (side * body - this.body) * k;
    this.head += (side * head - this.head) * k;
  }
}

function bodyTurn(sp: SpeciesId, turned: number): number {
  const begun = smoothstep(BODY.from, BODY.fully, turned);
  if (WIDE[sp] !== 'wings')
    return BODY.most * begun * (1 - (1 - BACK.share) * smoothstep(BACK.from, BACK.fully, turned));
  const behind = smoothstep(WINGS.behindFrom, WINGS.behindFully, turned);
  return WINGS.most * begun * (1 - behind) - Math.min(WINGS.further, Math.PI - turned) * behind;
}

function headTurn(sp: SpeciesId, turned: number, body: number): number {
  const { share, neck } = WIDE[sp] === 'antlers' ? ANTLERS : FACE;
  return clamp(turned * (1 - share) - body, 0, neck);
}
