// Code that comes at its first use. A tap that waits for it shows so, and a load that fails says so.
import { attempt, report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { ask } from './overlays/dialogs';

interface OnDemand<Module> {
  /** The module, once it is here. */
  readonly loaded: Module | undefined;
  load(): Promise<Module>;
  /** Runs `work` at once, or as soon as the module is here. Taps that pile up meanwhile count as the first. */
  use(work: (module: Module) => unknown): void;
  /** One of the module's functions, made callable before the module is here. */
  offer<Values extends unknown[]>(
    choose: (module: Module) => (...values: Values) => unknown,
  ): (...values: Values) => void;
}

export function onDemand<Module>(tag: string, fetchModule: () => Promise<Module>): OnDemand<Module> {
  let loaded: Module | undefined;
  let loading: Promise<Module> | undefined;
  let isAwaited = false;

  function load(): Promise<Module> {
    loading ??= fetchModule().then(
      (module) => {
        loaded = module;
        return module;
      },
      (error) => {
        loading = undefined;
        throw error;
      },
    );
    return loading;
  }

  async function useAfterLoad(work: (module: Module) => unknown): Promise<void> {
    isAwaited = true;
    document.body.ariaBusy = 'true';
    try {
      const module = await load();
      attempt(tag, () => work(module));
    } catch (error) {
      report(`${tag}.load`, error);
      void offerReload();
    } finally {
      isAwaited = false;
      document.body.ariaBusy = null;
    }
  }

  function use(work: (module: Module) => unknown): void {
    const module = loaded;
    if (module) attempt(tag, () => work(module));
    else if (!isAwaited) void useAfterLoad(work);
  }

  return {
    get loaded() {
      return loaded;
    },
    load,
    use,
    offer:
      (choose) =>
      (...values) =>
        use((module) => choose(module)(...values)),
  };
}

/** After a release the files that an open tab asks for are gone, and only a reload brings the new ones. */
export async function offerReload(): Promise<void> {
  const wantsReload = await ask({
    title: t('nav.load.title'),
    text: t('nav.load.body'),
    confirm: t('nav.load.reload'),
    cancel: t('update.gate.later'),
  });
  if (wantsReload) location.reload();
}
