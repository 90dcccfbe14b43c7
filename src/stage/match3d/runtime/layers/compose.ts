// The one place where the layers over the match world are made. The controller drives whatever is returned here.
import { type Steps, undoable } from '../../../../game/core/steps';
import type { MatchHints } from '../../../../game/wire/match-request';
import {
  groundMatter,
  ProjectileRenderer,
  rehearseSupers,
  superRecipeSwitch,
  VfxSystem,
} from '../../effects';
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
  projectiles: ProjectileRenderer;
  movement: MovementFx;
  status: StatusLooks;
  telegraph: AimTelegraph;
  /** Only with the second-generation supers. */
  zones: ZoneLayer | null;
  hud: Hud;
  aimGuides: AimGuides;
  objectives: ObjectiveMarkers;
  matchHud: MatchHud;
  /** Only with `hints` in the context. */
  hints: HintsCoach | null;
  combatText: CombatText;
  marks: StatusBadges;
}

/** So that the page can draw while they are made. What is given up leaves nothing behind. */
export function* layerSteps(context: LayerContext): Steps<MatchLayers> {
  const made: { dispose(): void }[] = [];
  const disposeMade = () => {
    for (const layer of made) layer.dispose();
  };
  const keep = <Layer extends { dispose(): void }>(layer: Layer): Layer => {
    made.push(layer);
    return layer;
  };
  return yield* undoable(compose(context, keep), disposeMade);
}

function* compose(
  { game, reader, root, hints, hitStop }: LayerContext,
  keep: <Layer extends { dispose(): void }>(layer: Layer) => Layer,
): Steps<MatchLayers> {
  const { state, stage } = game;
  const vfx = keep(new VfxSystem(stage.scene, stage.quality));
  vfx.kind = game.look.ambient;
  vfx.ground = groundMatter(game.look);
  vfx.state = state;
  const projectiles = keep(new ProjectileRenderer(stage.scene, vfx));
  superRecipeSwitch.on = state.sr2;
  rehearseSupers(state.fighters, stage.quality);
  yield;
  const zones = state.sr2 ? keep(new ZoneLayer(stage.scene, stage.quality)) : null;
  yield;
  const hud = keep(new Hud(root, game, reader));
  yield;
  const objectives = keep(new ObjectiveMarkers(stage.scene, state, vfx));
  const pickups = keep(new Pickups(stage.scene, state, vfx));
  yield;
  const telegraph = keep(new AimTelegraph(stage.scene));
  yield;
  return {
    ...{ vfx, projectiles, zones, hud, objectives, pickups, telegraph },
    movement: new MovementFx(vfx),
    status: keep(new StatusLooks(stage.scene, state.fighters.length, vfx)),
    aimGuides: keep(new AimGuides(stage.scene)),
    matchHud: keep(new MatchHud(game, hud, objectives.markers)),
    hints: hints ? keep(new HintsCoach(game, hud, hints)) : null,
    combatText: new CombatText(game, hud, vfx, hitStop),
    marks: new StatusBadges(hud),
  };
}

/** The HUD is last, since others have their parts in it. */
const DISPOSED_IN_ORDER = [
  ...(['vfx', 'projectiles', 'pickups', 'telegraph', 'aimGuides', 'status'] as const),
  ...(['zones', 'objectives', 'matchHud', 'hints', 'hud'] as const),
] as const;

export function disposeLayers(layers: MatchLayers): void {
  for (const name of DISPOSED_IN_ORDER) layers[name]?.dispose();
}
