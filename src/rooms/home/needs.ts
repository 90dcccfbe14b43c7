// What the home screens ask of other rooms, beyond what the shell declares in `base/needs`.

declare module '../../game/core/registry' {
  interface Modules {
    badgeHTML(badgeId: string, pixels: number): string;
    openUnlockConfirm(sp: string, gems: number, creatureLevel: number): void;
  }
}

declare module '../../game/meta/save-record' {
  interface SaveRecord {
    avatarImg?: string | null;
    badgePic?: string | null;
    iconBg?: string | null;
  }
}

export {};
