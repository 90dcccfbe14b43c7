// Where the head lies in a form's pictures, for whatever is drawn on top of them: hats above all.
import { Vector3 } from 'three';
import type { Form } from '../forms';
import { inPicture, type View } from './painter';
import { Subject } from './subject';
import { figureView, stillView } from './views';

/** In fractions of the picture's side, from its top left. */
export interface HeadAnchor {
  /** The top of the bare skull. */
  readonly x: number;
  readonly y: number;
  /** Tilt in radians, clockwise on screen. */
  readonly angle: number;
  /** Width of the skull. */
  readonly size: number;
  readonly facing: 1 | -1;
}

export async function headAnchors(form: Form): Promise<Record<'still' | 'figure', HeadAnchor>> {
  const subject = await Subject.of(form);
  const still = anchorIn(subject, stillView(subject));
  return { still, figure: anchorIn(subject, figureView(subject, form.species)) };
}

/** The `crown` bone lies in the middle of a skull of radius 1. */
function anchorIn(subject: Subject, view: View): HeadAnchor {
  const crown = subject.bone('crown');
  const skullTop: number = subject.scene.userData.skullTop;
  const [middle, top, rim] = [0, skullTop, 1].map((height) =>
    inPicture(crown.localToWorld(new Vector3(0, height, 0)), view),
  );
  const size = 2 * Math.hypot(rim.x - middle.x, rim.y - middle.y);
  return {
    ...top,
    angle: Math.atan2(top.x - middle.x, middle.y - top.y),
    size,
    facing: view.mirrored ? -1 : 1,
  };
}
