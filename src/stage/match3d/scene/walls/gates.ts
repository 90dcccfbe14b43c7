// Gates: a wall in a group that sinks while the gate is open, and a warning on the floor before it closes.
import { type BufferGeometry, Group, type Mesh, type MeshBasicMaterial } from 'three';
import type { ArenaObstacle } from '../../../../game/sim';
import type { Outline } from '../../../kit3d/geometry';
import type { ArenaSite } from '../site';
import { contactShadows, warningMark } from './ground-bands';
import type { WallRecord } from './see-through';

export interface GateView {
  /** Index of the gate's obstacle. */
  obstacleIndex: number;
  gate: number;
  group: Group;
  h: number;
  poly: Outline;
  /** Blinks on the floor before the gate closes. */
  warn: Mesh<BufferGeometry, MeshBasicMaterial>;
  /** How far it is raised, 0 to 1. */
  raised: number;
}

/** How far below the floor the top of a sunk gate lies. */
const GATE_SINK_MARGIN = 24;

export function makeGate(
  site: ArenaSite,
  wall: WallRecord,
  obstacle: ArenaObstacle,
  obstacleIndex: number,
  gate: number,
): GateView {
  const group = new Group().add(wall.mesh, contactShadows([wall.poly], site.mapId));
  const warn = warningMark(wall.poly);
  wall.lift = group;
  site.group.add(group, warn);
  const view = {
    obstacleIndex,
    gate,
    group,
    h: wall.h,
    poly: wall.poly,
    warn,
    raised: obstacle.broken ? 0 : 1,
  };
  poseGate(view);
  return view;
}

export function poseGate({ group, raised, h }: GateView): void {
  group.position.y = -((1 - raised) ** 3) * (h + GATE_SINK_MARGIN);
  group.visible = raised > 0.001;
}
