// The page's own loading veil. The app watches its element, "loading", to time the moment it reveals the frame.
import { groundArt } from '../../../../base/ui/art/ground-art';
import { type LoadVeil, MVLoadVeil } from '../../../../base/ui/load-veil';
import { SPECIES, type SpeciesId, TYPES } from '../../../../game/rules/creatures';
import { regionUnder } from '../../../../game/sim/arena/themes';
import { pictureUrls } from '../../../kit3d/models/stills';
import { matchText } from '../../hud/texts';
import { winterOn } from '../../looks';

/**
 * A `stage` left out counts as 1 when the portrait is looked up.
 */
interface Pictured {
  sp: SpeciesId;
  stage?: number;
}

interface LoadingOptions {
  accent?: number | string;
  /** The map's name. */
  sub?: string;
  mode?: string;
  mapId?: string;
  hero?: Pictured;
  foes?: readonly Pictured[];
  tip?: string;
}

/**
 * Comes last in the backdrop list, after the pictures found for the map.
 */
const LOBBY_BACKDROP = '/assets/ui/lobby-landscape-bg.jpg';
const Z_INDEX = 50;

/**
 * Made by the first `show` and kept for later ones. Until then `set`, `hide` and `hideNow` do
 * nothing, so a start that fails early may call them freely.
 */
let veil: LoadVeil | undefined;

export const loadingScreen = {
  show(
    label = matchText('load.loading'),
    { accent, sub, mode, mapId, hero, foes = [], tip }: LoadingOptions = {},
  ): void {
    veil ??= MVLoadVeil.create({ id: 'loading', zIndex: Z_INDEX });
    // Without a map id the lookup still runs, and when it yields no region the veil gets no ground
    // art.
    const region = regionUnder(mapId ?? '');
    veil.show({
      label,
      accent,
      mode,
      tip,
      map: sub,
      backdrop: [...MVLoadVeil.art(mapId, '/assets/', winterOn()), LOBBY_BACKDROP],
      ground: region && groundArt(region),
      hero: hero && portraitOf(hero),
      foes: foes.map(portraitOf),
    });
  },
  set: (fraction: number, label?: string) => veil?.set(fraction, label),
  hide: () => veil?.hide(),
  hideNow: () => veil?.hideNow(),
};

/**
 * The glow is the colour of the species' type, so `sp` must have an entry in `SPECIES`.
 */
function portraitOf({ sp, stage = 1 }: Pictured): { urls: string[]; glow: string } {
  return { urls: pictureUrls(sp, stage), glow: TYPES[SPECIES[sp].type].color };
}
