// The ground cracks, and spores rise out of it in waves over two spreading rings.
import { pollenDef, rockDef } from '../earthly';
import {
  type EmitterDef,
  IMPACT,
  markGround,
  openingBeats,
  type SuperRecipe,
  smokeDef,
  together,
  WHITE,
  wideningRing,
} from '../parts';

export const gravemoss: SuperRecipe = {
  label: 'Spore quake',
  kit: 'earth',
  duration: 1.7,
  reach: 160,
  anchor: 'zone',
  hollow: 0.42,
  make(context) {
    const { kit, reach, at, emit } = context;
    // The opening draws no ring of its own, because the two spreading ones below take that part.
    const opening = openingBeats(
      context,
      { size: [10, 16], radius: 0.6 * reach },
      {
        burst: 'nat_burst',
        burstRadius: 0.6 * reach,
        burstTint: 0xd8ff90,
        ring: false,
        ringRadius: reach,
        shockAlpha: 0.5,
      },
    );
    // What both rings have in common, so that the second runs over the same ground as the first.
    const quake = { size: 2.2 * reach, from: 0.3, flatness: 0.82 };
    // The dust ring comes first. The glowing one sets off 0.22 seconds after the impact, while the
    // first is still widening, and is done at 0.75.
    const rings = [
      wideningRing(context, {
        ...quake,
        frame: 'ear_dustring',
        layer: 'normal',
        seconds: 0.5,
        alpha: 0.85,
        tint: 0xc8d090,
      }),
      wideningRing(context, {
        ...quake,
        frame: 'nat_ring',
        start: IMPACT + 0.22,
        seconds: 0.53,
        alpha: 0.8,
        tint: 0xe8ff90,
      }),
    ];
    // The start radius keeps the middle free: with a reach of 160 the smoke rises between 56 and
    // 152 from it.
    const spores = smokeDef(kit, {
      life: [0.9, 1.3],
      speed: [10, 30],
      startRadius: [0.35 * reach, 0.95 * reach],
      lift: 60,
      size: [44, 66],
      colours: [0xd8ff80, 0x90b040, 0x5a6a30],
      alpha: [0, 0, 0.2, 0.32, 1, 0],
    });
    const motes = pollenDef({
      startRadius: [0.3 * reach, reach],
      lift: 70,
      life: [0.7, 1.1],
      colours: [WHITE, 0xe0ff70, 0x80b030],
    });
    // Larger and slower than the motes, and turning either way. They swell from half size to full
    // within the first 0.4 of their life.
    const puffs: EmitterDef = {
      frames: 'nat_pollen',
      life: [0.8, 1.2],
      speed: [5, 20],
      startRadius: [0.3 * reach, 0.85 * reach],
      lift: 50,
      spin: [-1, 1],
      size: [40, 60],
      colours: [WHITE, 0xd8ff90],
      alpha: [0, 0, 0.25, 0.7, 1, 0],
      scale: [0, 0.5, 0.4, 1, 1, 0.8],
    };
    // The crack is as wide as the whole effect, twice the reach. Its life of 2.4 is longer than
    // the recipe's 1.7, so the ground stays marked after the spores.
    at(IMPACT, () => {
      markGround(context, 'ear_crack', 2 * reach, { life: 2.4, fade: 1.2, alpha: 0.45 });
      emit(rockDef({ speed: [100, 220], size: [10, 16] }), 0, 0, 0, 6);
    });
    // The waves overlap on purpose of timing: spores live at least 0.9 seconds, so the first seven
    // still hang in the air when five more join them at 0.35.
    at(IMPACT + 0.15, () => emit(spores, 0, 0, 0, 7));
    at(IMPACT + 0.35, () => {
      emit(spores, 0, 0, 0, 5);
      emit(motes, 0, 0, 0, 12);
      emit(puffs, 0, 0, 0, 5);
    });
    // A last wave of motes alone, so the effect thins out instead of stopping at once.
    at(IMPACT + 0.6, () => emit(motes, 0, 0, 0, 8));
    return together(opening, ...rings);
  },
};
