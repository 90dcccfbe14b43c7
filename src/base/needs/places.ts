// What the shell asks of the world, its events and the sanctuary.
import type { SaveRecord } from '../../game/meta/save-record';
import type { Reminder } from '../save/reminders';

/**
 * A chest may lack the taken flag altogether, so test whether it is true and don't compare it with
 * false.
 */
export interface ExploreChest {
  x: number;
  y: number;
  taken?: boolean;
}

export interface SanctuaryFacility {
  id: string;
  type: string;
}

/**
 * Every member is optional, so an empty object is a valid state, and a reader has to allow for
 * each being absent.
 */
export interface SanctuaryMapState {
  tutStep?: number;
  placing?: unknown;
  /**
   * Either null or undefined can mean that nothing is selected; a check against null alone with
   * === would miss the second.
   */
  selectedFac?: SanctuaryFacility | null;
  /** The back button that the map draws itself, in page pixels. */
  _backBtn?: { x: number; y: number; w: number; h: number } | null;
}

declare module '../../game/core/registry' {
  interface Modules {
    REGIONS: readonly { id: string }[];
    enterRegion(id: string): void;
    enterCrystalCave(): void;
    enterHaunted(): void;
    openEventHall(): void;
    preloadRegionLoadingArt(): void;
    explore: {
      active(): boolean;
      close(): void;
      /**
       * Null is a possible answer, so check it before reaching for the chests. Those listed here
       * have the type that collect takes.
       */
      state(): { me: { x: number; y: number }; chests: ExploreChest[] } | null;
      collect(chest: ExploreChest): void;
    };
    MV_ATLAS_OBSTACLES: { cell: number; cols: number; names: readonly string[] };

    sanc: { migrateGems(record: SaveRecord): boolean };
    /** The state of the sanctuary map while it is open. */
    sanctuaryMap(): SanctuaryMapState | null;
    initSancMap(): void;
    smWarmGlyphs(): void;
    sancResolveConstruction(now: number): void;
    sancNavBadge(): number;
    sancStorageFillHr(): number;
    sancStorageCapHours(): number;
    sanctuaryWorkerUids(): ReadonlySet<string>;
    sancLobbyCollect(): void;
    sancOpenManage(): void;
    sancOpenRankModal(): void;
    preloadSancJobBadges(): void;
    mvSancNotifPlan(): Reminder[];
  }
}

/**
 * Adds to the save's type from here. The members are optional at each level, down to the upgrade,
 * so a save without them still fits and readers need a fallback.
 */
declare module '../../game/meta/save-record' {
  interface SaveRecord {
    sancMap?: { facilities?: SanctuaryFacility[] };
    sanctuary?: { unseenUpgrades?: { upgrade?: unknown }[] };
  }
}
