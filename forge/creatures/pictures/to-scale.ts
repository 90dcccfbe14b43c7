// A form in its ring as a match shows it, all forms to one scale.
import sharp from 'sharp';
import { Vector3 } from 'three';
import { fighterRadius } from '../../../src/game/rules/combat';
import { bodySize } from '../../../src/stage/kit3d/models/body-size';
import { projectBounds, stillCamera, stillFraming } from '../../../src/stage/kit3d/still-light';
import type { Form } from '../forms';
import { inPicture, paint, type View } from './painter';
import type { Subject } from './subject';

/** World units across a picture. */
const FIELD = 200;
const RING = { inRadii: 1.2, color: '#e8322c' };
const GRASS = '#74b84a';

export async function shootToScale(
  subject: Subject,
  { species, stage }: Form,
  cell: number,
): Promise<Buffer> {
  const { height, middle } = bodySize(species, stage);
  // Measured before the scale is set and before any pose. A height of 50 on a model reaching y = 4
  // gives 50 / 4 / 200 = 0.0625, so it stands 0.25 tall in a picture one unit wide.
  const scale = height / subject.restBox().max.y / FIELD;
  subject.scene.scale.setScalar(scale);
  subject.scene.position.z = -middle / FIELD;
  subject.pose('idle', 0);
  const camera = stillCamera(-50, 60);
  // Opposite corners of a unit square facing the camera, from (-0.5, -0.35) to (0.5, 0.65). The
  // frame is thus the same for all forms, with the ring's middle a little below the centre.
  const corners = [-0.5, 0.5].map((by) => new Vector3(by, by + 0.15, 0).applyQuaternion(camera.quaternion));
  const view = { camera, framing: stillFraming(projectBounds(camera, corners), 1, 0) };
  const figure = await paint(subject.posed(), view, cell * 2)
    .resize(cell, cell)
    .png()
    .toBuffer();
  // Shares the figure's view and the division by `FIELD`, or ring and creature would no longer
  // match.
  const ground = groundWithRing((fighterRadius(stage) * RING.inRadii) / FIELD, view, cell);
  return sharp(
    await sharp(ground)
      .composite([{ input: figure }])
      .toBuffer(),
  )
    .removeAlpha()
    .raw()
    .toBuffer();
}

function groundWithRing(radius: number, view: View, cell: number): Buffer {
  // Steps of 11.25 degrees on the ground, each projected by itself, because the tilted camera
  // flattens the circle. `inPicture` gives shares of the side, so 0.5 in a cell of 128 is pixel
  // 64.
  const points = Array.from({ length: 32 }, (_, index) => {
    const { x, y } = inPicture(
      new Vector3().setFromCylindricalCoords(radius, (index * Math.PI) / 16, 0),
      view,
    );
    return `${x * cell},${y * cell}`;
  });
  return Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${cell}" height="${cell}">` +
      `<rect width="100%" height="100%" fill="${GRASS}"/>` +
      `<polygon points="${points.join(' ')}" fill="none" stroke="${RING.color}" stroke-width="3"/></svg>`,
  );
}
