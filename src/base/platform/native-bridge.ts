// Everything the game asks of a phone shell. A shell puts a `NativeBridge` on `window.MVNative` before the page
// loads, and marks the root element with `data-native`. On the web there is none, and nothing here does anything.
import { register } from '../../game/core/registry';
import { deployment } from './deployment';
import { announceAppState } from './visibility';

export interface NativeNetworkStatus {
  connected: boolean;
  connectionType: string;
  expensive?: boolean;
}

export interface NativeApp {
  getInfo(): Promise<{ version: string; build: string }>;
  /** Listeners return their end. */
  onStateChange(listener: (isActive: boolean) => void): () => void;
  onBackButton(listener: () => void): () => void;
  minimize(): void;
}

export interface NativeHaptics {
  impact(style: 'LIGHT' | 'MEDIUM' | 'HEAVY'): unknown;
  notification(type: 'SUCCESS' | 'WARNING' | 'ERROR'): unknown;
  selectionStart(): unknown;
  selectionEnd(): unknown;
}

interface NativeNetwork {
  getStatus(): Promise<NativeNetworkStatus>;
  onChange(listener: (status: NativeNetworkStatus) => void): () => void;
}

/** Packs that the system downloaded while the app was closed. */
export interface NativeBackgroundAssets {
  list(): Promise<{ dir?: string; packs?: unknown }>;
  done(taken: { names: string[]; have: Record<string, unknown> }): Promise<unknown>;
}

export interface NativeCredential {
  idToken: string;
  /** Apple only. */
  authorizationCode?: string;
}

interface NativeSignIn {
  /** The identity token must carry `nonce` as it is given. When the player backs out, the failure says "cancel". */
  signIn(provider: 'apple' | 'google', nonce: string): Promise<NativeCredential>;
  signOut(): Promise<void>;
}

export type NoticePermission = 'granted' | 'provisional' | 'denied' | 'notDetermined';

interface NativeNotifications {
  /** `mayAskQuietly`: notices can be allowed on trial, without a question. */
  getPermissionStatus(): Promise<{ status?: NoticePermission; mayAskQuietly?: boolean }>;
  requestPermission(options?: { quietly: boolean }): Promise<{ granted: boolean }>;
  /** Only where pushes reach the device. `hash` is the token's SHA-256 in hex. */
  registerRemote?(): Promise<{ token?: string; hash?: string; env?: string; error?: string }>;
  onPushTap?(listener: (link: string) => void): () => void;
  getLaunchPush?(): Promise<{ link?: string } | undefined>;
  /** The shell calls `window.mvComebackPlan` when the app is left, and schedules what it is given. */
  schedulesReminders?: boolean;
}

interface NativeLinks {
  onOpen(listener: (url: string) => void): () => void;
  getLaunchUrl(): Promise<string | undefined>;
}

export interface NativeGameService {
  isAuthenticated(): boolean;
  teamPlayerId(): string | undefined;
  loadFriends(): Promise<{ teamPlayerIds: string[] }>;
  friendsAccess(): Promise<{ status: string }>;
}

export interface NativeBridge {
  notifications?: NativeNotifications;
  links?: NativeLinks;
  gameService?: NativeGameService;
  /** When the player backs out, the failure says "cancel". */
  share?(content: { title: string; text: string; url: string; dialogTitle: string }): Promise<unknown>;
  scanQr?(labels: { hint: string; cancel: string }): Promise<{ text?: string; cancelled?: boolean }>;
  /** `lowerBound` is the least age that the device vouches for. */
  ageRange?(gates: readonly number[]): Promise<{ source?: string; lowerBound?: number | null }>;
  signIn?: NativeSignIn;
  app?: NativeApp;
  device?: { getInfo(): Promise<{ platform?: string; model?: string; osVersion?: string }> };
  haptics?: NativeHaptics;
  /** Hears of every first place. When to ask for a rating is the shell's choice. */
  review?: { noteWin(wins: number, tutorialDone: boolean): void };
  network?: NativeNetwork;
  bgAssets?: NativeBackgroundAssets;
  /** Turns a file address into one the page may load. */
  fileSrc?(address: string): string;
}

declare global {
  interface Window {
    MVNative?: NativeBridge;
  }
}

export const platform = {
  get android(): boolean {
    return document.documentElement.dataset.native === 'android';
  },
  get storeUrl(): string {
    return platform.android ? deployment.androidPage : deployment.storePage;
  },
  get storeName(): string {
    return platform.android ? 'the Android download page' : 'the App Store';
  },
};

/** A frame borrows the bridge of the page that holds it. */
export function nativeBridge(): NativeBridge | undefined {
  try {
    return window.MVNative ?? window.parent.MVNative;
  } catch {
    // A parent from another origin lends nothing, and neither does a host without a window.
    return undefined;
  }
}

export function isNativeShell(): boolean {
  return document.documentElement.hasAttribute('data-native');
}

/** Lets timers and music rest while the app is in the background. */
export function followAppState(): void {
  nativeBridge()?.app?.onStateChange(announceAppState);
}

declare module '../../game/core/registry' {
  interface Modules {
    platform: typeof platform;
  }
}
register('platform', platform);
