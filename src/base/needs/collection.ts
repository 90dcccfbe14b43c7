// What the shell asks of the creature collection and the nursery.
import type { CreatureRecord, EggRecord } from '../../game/meta/save-record';

/**
 * Shared by the preview and the playing of an ability below, so a new kind has to be handled by
 * both.
 */
export type AttackKind = 'basic' | 'super' | 'special';

/**
 * This merges into the registry's interface and exists for the type checker only. It creates no
 * function: the implementation has to match these signatures.
 */
declare module '../../game/core/registry' {
  interface Modules {
    orderedRoster(): CreatureRecord[];
    trainCreature(uid: string): void;
    evolveCreature(uid: string): void;
    sellCreature(uid: string): void;
    openNicknameSheet(uid: string): void;
    openCreatureShowcase(uid: string): void;
    playCreatureDetailEntrance(): void;
    cd2WarmDemo(): void;
    cd2HandleAutoDemo(): void;
    /** True when the live 3D pedestal took the preview. */
    cd2AtkPreview(uid: string, kind: AttackKind): boolean;
    cd2PlayAbility(uid: string, kind: AttackKind): void;
    previewSpecialAttack(uid: string): void;
    previewSuperAttack(uid: string): void;
    PrismForge: { bind(screen: HTMLElement): void };
    nick: {
      label(creature: CreatureRecord, fallback: string): string;
      /**
       * The reason is optional, while trainerIssueText requires a string, so check that there is
       * one before passing it on.
       */
      checkTrainer(name: string): { ok: boolean; reason?: string };
      trainerIssueText(reason: string): string;
    };

    openNursery(origin?: 'sanctuary'): void;
    openBreedPicker(): void;
    breedCombo(sp: string): void;
    breedDiscovered(sp: string): boolean;
    collectNurseryEgg(): void;
    /**
     * Takes the egg's id, whereas eggSkipCost below needs the whole record.
     */
    hatchEgg(eggId: string): void;
    eggSkipCost(egg: EggRecord): number;
    nurseryDone(): boolean;
    nurseryMsLeft(): number;
    /**
     * Read-only for the caller: look a uid up here, but don't add or remove one.
     */
    nurseryUIDs(): ReadonlySet<string>;
  }
}
