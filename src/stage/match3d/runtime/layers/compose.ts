// The one place where the layers over the match world are made. The controller drives whatever is returned here.
import type { MatchHints } from '../../../../game/wire/match-request';
import { ProjectileRenderer, superRecipeSwitch, VfxSystem } from '../../effects';
import { AimGuides } from '../../hud/aim/aim-guides';
import { AimTelegraph } from '../../hud/aim/telegraph';
import { HintsCoach } from '../../hud/coach/hints-coach';
import { CombatText } from '../../hud/feedback/combat-text';
import { MovementFx } from '../../hud/feedback/movement-fx';
import { Hud } from '../../hud/main/hud';
import { MatchHud } from '../../hud/modes/match-hud';
import { ObjectiveMarkers } from '../../hud/objectives/objective-markers';
import { Pickups } from '../../hud/pickups/pickups';
import { StatusBadges } from '../../hud/status/status-badges';
import { StatusLooks } from '../../hud/status/status-looks';
import type { InputReader } from '../../input/input-reader';
import { ZoneLayer } from '../../scene/zones';
import type { Game3d } from '../../world/game3d';

interface LayerContext {
  game: Game3d;
  reader: InputReader;
  /** The element "ui". It is emptied after the match. */
  root: HTMLElement;
  /** Absent when the match has no coach. */
  hints: MatchHints | undefined;
  /** Holds the view still for at least so many seconds. */
  hitStop(seconds: number): void;
}

export interface MatchLayers {
  vfx: VfxSystem;
  pickups: Pickups;
  projs: ProjectileRenderer;
  move: MovementFx;
  status: StatusLooks;
  tele: AimTelegraph;
  /** Only with the second-generation supers. */
  sl: ZoneLayer | null;
  hud: Hud;
  aimfx: AimGuides;
  objs: ObjectiveMarkers;
  mh: MatchHud;
  /** Only with `hints` in the context. */
  hints: HintsCoach | null;
  cfx: CombatText;
  marks: StatusBadges;
}

export function composeLayers({ game, reader, root, hints, hitStop }: LayerContext): MatchLayers {
  const { state, stage } = game;
  const vfx = new VfxSystem(stage.scene, stage.quality);
  vfx.kind = game.look.ambient;
  vfx.S = state;
  superRecipeSwitch.on = state.sr2;
  const projs = new ProjectileRenderer(stage.scene, vfx);
  const sl = state.sr2 ? new ZoneLayer(stage.scene, stage.quality) : null;
  const hud = new Hud(root, game, reader);
  const objs = new ObjectiveMarkers(stage.scene, state, vfx);
  return {
    vfx,
    projs,
    sl,
    hud,
    objs,
    pickups: new Pickups(stage.scene, state, vfx),
    move: new MovementFx(vfx),
    status: new StatusLooks(stage.scene, state.fighters.length, vfx),
    tele: new AimTelegraph(stage.scene, game.hero),
    aimfx: new AimGuides(stage.scene),
    mh: new MatchHud(game, hud, objs.markers),
    hints: hints ? new HintsCoach(game, hud, hints) : null,
    cfx: new CombatText(game, hud, vfx, hitStop),
    marks: new StatusBadges(hud),
  };
}

export function disposeLayers(layers: MatchLayers): void {
  const { vfx, projs, pickups, tele, aimfx, status, sl, objs, mh, hints, hud } = layers;
  for (const layer of [vfx, projs, pickups, tele, aimfx, status, sl, objs, mh, hints, hud]) layer?.dispose();
}
