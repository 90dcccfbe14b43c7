// Line-up sheets, painted from the finished models, for judging the creatures side by side.
import sharp from 'sharp';
import { own } from '../../../src/game/core/own';
import { keysOf } from '../../../src/game/core/records';
import type { SpeciesId } from '../../../src/game/rules/creatures';
import { projectBounds, stillCamera, stillFraming } from '../../../src/stage/kit3d/still-light';
import type { LevelName } from '../bake/levels';
import { type Form, formsOf } from '../forms';
import { CLIPS, type ClipName } from '../motion/clips';
import { paint } from './painter';
import { fallenPicture } from './pictures';
import { Subject } from './subject';
import { shootToScale } from './to-scale';

/**
 * `shoot` fills in what a shot leaves out: phase 0, the paper as ground, and angles passed on as
 * undefined. Without a clip the subject is painted in the pose it already holds.
 */
interface Shot {
  readonly azimuth?: number;
  readonly elevation?: number;
  readonly clip?: ClipName;
  readonly phase?: number;
  readonly ground?: string;
}

interface Layout {
  readonly cell: number;
  /**
   * A multiple of the cells per form keeps each form within one row: `match` fits six forms of
   * four shots into 24.
   */
  readonly columns: number;
  /** Taken of every form. */
  readonly shots: readonly Shot[];
  readonly level?: LevelName;
  /** What each form is first shown as: in its ring, at its size in a match, or beaten. */
  readonly first?: (subject: Subject, form: Form, cell: number) => Promise<Buffer>;
}

const PAPER = '#dfe6f0';
/**
 * Each ground gives `match` one shot per form, at azimuths -40, 50, 140 and 230, with run and idle
 * by turns.
 */
const GROUNDS = ['#74b84a', '#e3c583', '#eef4fb', '#3d3547'];

const LAYOUTS: Record<string, Layout> = {
  close: { cell: 620, columns: 3, shots: [{}] },
  stages: { cell: 320, columns: 6, shots: [{}] },
  lineup: { cell: 160, columns: 12, shots: [{}] },
  small: { cell: 96, columns: 18, shots: [{}] },
  backs: { cell: 160, columns: 12, shots: [{ azimuth: 130, elevation: 28 }] },
  around: {
    cell: 210,
    columns: 9,
    shots: [{ azimuth: 0 }, { azimuth: -90 }, { azimuth: 150, elevation: 25 }],
  },
  foes: { cell: 210, columns: 9, level: 'foe', shots: [{ elevation: 35 }] },
  match: {
    cell: 78,
    columns: 24,
    level: 'foe',
    shots: GROUNDS.map((ground, index) => ({
      ground,
      azimuth: index * 90 - 40,
      elevation: 60,
      clip: index % 2 ? 'idle' : 'run',
    })),
  },
  sizes: { cell: 128, columns: 15, level: 'foe', first: shootToScale, shots: [] },
  fallen: { cell: 180, columns: 9, first: shootFallen, shots: [] },
  clips: {
    cell: 210,
    columns: 9,
    shots: keysOf(CLIPS).map((clip) => ({ clip, azimuth: -55, phase: clip === 'die' ? 1 : 0.42 })),
  },
};

export async function writeSheet(view: string, species: readonly SpeciesId[], file: string): Promise<void> {
  const layout = own(LAYOUTS, view);
  if (!layout) throw new Error(`views are: ${keysOf(LAYOUTS).join(', ')}`);
  const { cell, columns } = layout;
  const cells: Buffer[] = [];
  for (const form of formsOf(species)) {
    const subject = await Subject.of(form, layout.level);
    // Goes before `standForStill`, because `shootToScale` measures the model before it is first
    // posed, then moves and scales it. `standForStill` sets position and scale anew for the shots.
    if (layout.first) cells.push(await layout.first(subject, form, cell));
    subject.standForStill();
    for (const shot of layout.shots) cells.push(await shoot(subject, shot, cell));
  }
  const paper = {
    width: cell * columns,
    height: cell * Math.ceil(cells.length / columns),
    channels: 3,
    background: PAPER,
  } as const;
  // Cells are bare pixels without a header, so each one must hold exactly cell × cell × 3 bytes,
  // with no alpha left in it.
  const raw = { width: cell, height: cell, channels: 3 } as const;
  // Rows fill from left to right: in `lineup`, with 12 columns of 160 pixels, index 13 lands at
  // left 160 and top 160.
  const placed = cells.map((input, index) => ({
    input,
    raw,
    left: (index % columns) * cell,
    top: Math.floor(index / columns) * cell,
  }));
  await sharp({ create: paper }).composite(placed).toFile(file);
}

/**
 * The picture is 360 wide and at most 288 high, so in a cell of 180 it becomes at most 144 high
 * and rests on the lower edge, with paper above.
 */
async function shootFallen(subject: Subject, _form: Form, cell: number): Promise<Buffer> {
  return sharp(await fallenPicture(subject))
    .resize(cell, cell, { fit: 'contain', position: 'bottom', background: PAPER })
    .flatten({ background: PAPER })
    .raw()
    .toBuffer();
}

function shoot(
  subject: Subject,
  { azimuth, elevation, clip, phase = 0, ground = PAPER }: Shot,
  cell: number,
): Promise<Buffer> {
  if (clip) subject.pose(clip, phase);
  const posed = subject.posed();
  const camera = stillCamera(azimuth, elevation);
  // The frame follows this shot's own bounds, so a small form fills its cell as a large one does.
  // Sizes can be compared only in the `sizes` layout.
  const framing = stillFraming(
    projectBounds(
      camera,
      posed.vertices.map(({ at }) => at),
    ),
    0.95,
    0,
  );
  // Painted at twice the side and scaled down to smooth the edges; flattening onto the ground also
  // drops the alpha.
  return paint(posed, { camera, framing }, cell * 2)
    .flatten({ background: ground })
    .resize(cell, cell)
    .raw()
    .toBuffer();
}
