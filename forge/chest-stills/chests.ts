// The four chests as models, from a plank box to a winged shrine. A box is two wide, stands on y = 0 and faces +z.
import { BackSide, type BufferGeometry, Group, Mesh, MeshBasicMaterial, MeshPhysicalMaterial } from 'three';
import type { ChestTier } from '../../src/base/ui/art/chests';
import { inkShell } from '../../src/stage/kit3d/geometry';
import { emblemMaterials } from '../../src/stage/viewers/emblem/materials';
import { crownGeometry, featherFan, taperedTube } from '../../src/stage/viewers/emblem/ornaments';
import { mergeParts, mirrorPair } from '../../src/stage/viewers/emblem/outlines';
import { gemCollar, setGem } from '../../src/stage/viewers/emblem/stones';
import { ARCH, block, burstPlate, HIP, handle, keyhole, type Place, plate, rivet, tunnel } from './joinery';

/**
 * Turns a chest tier into a three.js group. A fresh bench goes to the tier's design, which lays
 * down body, lid, trim and stones with numbers in chest units; what the bench adds is merged into
 * one body per call and paired with a dark shell for its outline. The metals are made once when
 * the module loads and shared by the chests, so changing one later shows on every chest that uses
 * it, while woods and enamels are made anew for each build.
 */
type Material = MeshPhysicalMaterial;

const INK = '#2a1710';
/**
 * How far the dark line reaches beyond a part, in chest units. Fine suits small fittings, which a
 * bold line would swamp.
 */
const LINE = { bold: 0.03, fine: 0.018 };
/**
 * The strongbox's bands are 1.3 deep, so their front face is at 0.65; rivets centred here sink
 * almost half their depth into it.
 */
const FRONT = 0.66;

const { metal, enamel, gem } = emblemMaterials();
/**
 * The glow in the wood's own colour adds a little light that no lamp controls, so shaded planks
 * keep their hue.
 */
const wood = (color: string) =>
  new MeshPhysicalMaterial({
    color,
    roughness: 0.72,
    emissive: color,
    emissiveIntensity: 0.1,
    envMapIntensity: 0.5,
  });
const [gold, paleGold, silver, iron] = [
  metal('#ffb726', { roughness: 0.2 }),
  metal('#ffd75e', { roughness: 0.2 }),
  metal('#b4c4d4', { roughness: 0.24 }),
  metal('#6d7b92', { roughness: 0.3 }),
];

const DESIGNS: Record<ChestTier, (bench: Bench) => void> = {
  common: plankBox,
  rare: strongbox,
  epic: hornedCoffer,
  legendary: wingedShrine,
};

class Bench {
  readonly chest = new Group();

  /**
   * Bodies passed together become one mesh with one outline, so they must share a material and a
   * line width.
   */
  add(material: Material, bodies: readonly BufferGeometry[], line: keyof typeof LINE = 'bold'): void {
    const body = mergeParts(bodies);
    this.chest.add(new Mesh(body, material), inked(body, LINE[line]));
  }

  /** A cut stone in its collar, facing the viewer. */
  stone(colour: string, [x, y, z]: Place, size: number): void {
    // The collar is 8% larger than its stone: 0.22 gets about 0.238. Only the collar is inked,
    // since the stone goes straight into the group.
    this.add(gold, [gemCollar([x, y], z, size * 1.08)], 'fine');
    this.chest.add(new Mesh(setGem([x, y], z, colour, size), gem(colour, 0.45)));
  }
}

export function buildChest(tier: ChestTier): Group {
  const bench = new Bench();
  DESIGNS[tier](bench);
  return bench.chest;
}

function plankBox(bench: Bench): void {
  const tones = ['#7e4a26', '#96592d', '#6f3f20'].map(wood);
  // Planks 0.29 high at steps of 0.3 leave a gap of 0.01, and the middle one is 0.02 narrower, so
  // the seams show.
  for (const [index, tone] of tones.entries())
    bench.add(tone, [block([1.86 - 0.02 * (index % 2), 0.29, 1.2], [0, 0.16 + 0.3 * index, 0])]);
  // Four boards 0.5 wide have their middles at -0.765, -0.255, 0.255 and 0.765. The tones run 1,
  // 2, 0, 1, so no two neighbours match.
  for (let board = 0; board < 4; board++)
    bench.add(tones[(board + 1) % 3], [tunnel(HIP, 0.5, 1, -0.765 + 0.51 * board, 0.93)]);
  bench.add(wood('#5f3519'), [block([2.08, 0.13, 1.38], [0, 0.98, 0])]);
  const corners = [
    block([0.34, 0.12, 0.08], [0.78, 0.09, 0.6]),
    block([0.12, 0.34, 0.08], [0.89, 0.2, 0.6]),
    block([0.08, 0.12, 0.3], [0.92, 0.09, 0.5]),
  ];
  bench.add(iron, mirrored(corners), 'fine');
  bench.add(
    iron,
    mirrored([rivet([0.88, 0.1, 0.65]), rivet([0.7, 0.1, 0.65]), rivet([0.88, 0.3, 0.65])]),
    'fine',
  );
  bench.add(iron, [plate(0.2, 0.46, [0, 0.86, 0.66])]);
  // The keyhole brings its own flat material and takes no outline. Its z must stay in front of the
  // plate.
  bench.chest.add(keyhole([0, 0.86, 0.78]));
}

function strongbox(bench: Bench): void {
  const paints = ['#2a83e0', '#3a97f2', '#2479d2'].map(enamel);
  for (const [index, paint] of paints.entries())
    bench.add(paint, [block([1.84, 0.29, 1.2], [0, 0.2 + 0.3 * index, 0])]);
  bench.add(paints[1], [tunnel(ARCH, 1.84, 1, 0, 1)]);
  bench.add(silver, [block([2, 0.15, 1.34], [0, 0.07, 0]), block([2.04, 0.15, 1.36], [0, 1, 0])]);
  // The bands must be larger than what they wrap. At 1.07 the lid's half depth of 0.62 becomes
  // about 0.663, and the block is 1.3 deep against the box's 1.2.
  const bands = [tunnel(ARCH, 0.24, 1.07, 0.58, 1), block([0.24, 0.9, 1.3], [0.58, 0.5, 0])];
  bench.add(silver, mirrored(bands));
  const rivets = [0.3, 0.55, 0.8].map((y) => rivet([0.58, y, FRONT]));
  // The upper two rivets follow the curve of the lid's band, so their z falls from 0.69 to 0.58 as
  // they climb.
  bench.add(silver, mirrored([...rivets, rivet([0.58, 1.22, 0.69]), rivet([0.58, 1.45, 0.58])]), 'fine');
  bench.add(silver, mirrored([handle([1, 0.55, 0], 0.2)]));
  bench.add(silver, [plate(0.3, 0.62, [0, 0.92, 0.68])]);
  bench.stone('#3fe8d0', [0, 0.96, 0.84], 0.17);
}

function hornedCoffer(bench: Bench): void {
  const [velvet, lilac] = [enamel('#8a34e6'), enamel('#a95cf8')];
  bench.add(velvet, [block([1.8, 0.86, 1.16], [0, 0.52, 0])]);
  bench.add(lilac, [block([1.02, 0.42, 0.06], [0, 0.42, 0.58])], 'fine');
  bench.add(velvet, [tunnel(HIP, 1.8, 1.02, 0, 0.98, 1.55)]);
  plinth(bench, gold);
  // The ribs repeat the lid's height and rise of 1.55 and differ only in size. With another rise
  // they would part from its slope.
  const ribs = [tunnel(HIP, 0.2, 1.09, 0.62, 0.98, 1.55)];
  bench.add(gold, mirrored(ribs));
  bench.add(gold, [block([2.16, 0.17, 1.4], [0, 0.98, 0])]);
  // The horn starts at x = 0.86, inside the lid's half width of 0.9, so its root is hidden.
  const horn = taperedTube(
    [
      [0.86, 1.28],
      [1.16, 1.36],
      [1.32, 1.62],
      [1.26, 1.98],
    ],
    0,
    [0.17, 0.015],
    14,
  );
  bench.add(wood('#ffeccb'), mirrored([horn]));
  // A cuff around the horn's root: its radius of 0.2 clears the horn's 0.17.
  bench.add(
    gold,
    mirrored([
      taperedTube(
        [
          [0.8, 1.27],
          [0.96, 1.29],
          [1.04, 1.32],
        ],
        0,
        [0.2, 0.19],
        16,
      ),
    ]),
    'fine',
  );
  bench.add(gold, [burstPlate(4, 0.5, 0.32, [0, 0.96, 0.7])]);
  bench.stone('#ff5cc8', [0, 0.96, 0.86], 0.22);
  bench.stone('#ff8be0', [0, 1.62, 0.5], 0.12);
}

function wingedShrine(bench: Bench): void {
  const [amber, red] = [enamel('#ffa11e'), enamel('#d92438')];
  const wing = featherFan([5, 4], [0.84, 0.15], [0.72, 1.62], 0.1).translate(0.9, 1, -0.3);
  bench.add(wood('#fff8ea'), mirrored([wing]), 'fine');
  bench.add(amber, [block([1.8, 0.86, 1.16], [0, 0.52, 0])]);
  bench.add(red, mirrored([block([0.42, 0.46, 0.07], [0.46, 0.48, 0.58])]), 'fine');
  // Three lids lie over each other at sizes 1.05, 1.09 and 1.16. Equal sizes would put their
  // surfaces in the same place and make them flicker.
  bench.add(amber, [tunnel(ARCH, 1.8, 1.05, 0, 1)]);
  bench.add(red, [tunnel(ARCH, 1.1, 1.09, 0, 1)], 'fine');
  plinth(bench, paleGold);
  bench.add(paleGold, mirrored([tunnel(ARCH, 0.18, 1.16, 0.62, 1)]));
  bench.add(paleGold, [block([2.12, 0.19, 1.4], [0, 1, 0])]);
  const { spikes, band, pearls } = crownGeometry(0.86, 0.5);
  for (const part of [spikes, band]) bench.add(gold, [part.translate(0, 1.62, 0.1)]);
  // The pearls come as bare points, so the crown's lift of 1.62 is added here again; change both
  // together.
  bench.add(
    silver,
    pearls.map(([x, y]) => rivet([x, y + 1.62, 0.16], 0.05)),
    'fine',
  );
  bench.stone('#4fd8ff', [0, 1.78, 0.28], 0.09);
  bench.add(gold, [burstPlate(10, 0.46, 0.33, [0, 0.98, 0.7])]);
  bench.stone('#ff3b4e', [0, 0.98, 0.86], 0.23);
  for (const x of [-0.82, 0.82]) bench.stone('#4fd8ff', [x, 1, 0.74], 0.09);
}

/** Corner posts and a base on clawed feet. */
function plinth(bench: Bench, material: Material): void {
  bench.add(material, [block([1.92, 0.14, 1.28], [0, 0.13, 0])]);
  bench.add(
    material,
    mirrored([block([0.2, 0.84, 0.2], [0.86, 0.54, 0.52]), block([0.2, 0.84, 0.2], [0.86, 0.54, -0.52])]),
  );
  // Toes 0.12 wide stand 0.11 apart and so overlap slightly. Half their height equals their y of
  // 0.08, which puts them on the floor.
  const toes = [-0.11, 0, 0.11].map((x) => block([0.12, 0.16, 0.3], [0.88 + x, 0.08, 0.66], 0.055));
  bench.add(material, mirrored(toes), 'fine');
}

/**
 * Pass only the parts of one side; the other side is their reflection.
 */
function mirrored(bodies: readonly BufferGeometry[]): BufferGeometry[] {
  return mirrorPair(mergeParts(bodies));
}

/** The dark line around a part that all drawn things have. */
function inked(body: BufferGeometry, reach: number): Mesh {
  const shell = inkShell(body);
  const [{ array: places }, { array: normals }] = [
    shell.getAttribute('position'),
    shell.getAttribute('normal'),
  ];
  // Both arrays are flat runs of x, y, z, so one index pairs a coordinate with its normal's. A
  // normal of (0, 0, 1) and a reach of 0.03 move z by 0.03.
  for (const [index, normal] of normals.entries()) places[index] += reach * normal;
  // With only back faces drawn, the swollen shell shows just where it sticks out behind the body.
  // Skipping tone mapping keeps the ink's colour the same at any exposure.
  return new Mesh(shell, new MeshBasicMaterial({ color: INK, side: BackSide, toneMapped: false }));
}
