// Addresses that belong to whoever publishes the game, set at build time by `VITE_MV_…` variables.
// An empty one switches its feature off.

const settings: Record<string, string | undefined> = import.meta.env ?? {};

export const deployment = {
  /** Only for a phone shell, whose pages come from no server. Empty means the page's own origin. */
  backendOrigin: settings.VITE_MV_BACKEND_ORIGIN ?? '',
  /** Where friend links lead, as in https://example.org. Empty means the game's own server. */
  linkOrigin: settings.VITE_MV_LINK_ORIGIN ?? '',
  /** Where asset packs and their index lie. */
  packServer: settings.VITE_MV_PACK_SERVER ?? '',
  /** The app's id in the phone store, its page there, and the service that tells its newest version. */
  storeId: settings.VITE_MV_STORE_ID ?? '',
  storePage: settings.VITE_MV_STORE_PAGE ?? '',
  storeLookupHost: settings.VITE_MV_STORE_LOOKUP_HOST ?? '',
  /** The Android download page, and the host that serves /android/latest.json. */
  androidPage: settings.VITE_MV_ANDROID_PAGE ?? '',
  androidHost: settings.VITE_MV_ANDROID_HOST ?? '',
  /** Trainer names that mean "not named yet". */
  placeholderNames: (settings.VITE_MV_PLACEHOLDER_NAMES ?? 'Trainer').split(','),
};
