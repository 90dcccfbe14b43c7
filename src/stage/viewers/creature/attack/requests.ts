// The viewer's side of an attack preview. The simulation and the effects are fetched only when one is asked for.
import { funFlags } from '../../../../game/core/flags';
import { messageOf, report } from '../../../../game/core/report';
import { whenIdle } from '../../../kit3d/models/warm-textures';
import type { PreviewKind } from '../../protocol/framing';
import { type CreatureView, isRunning } from '../view';

const AWAKE_MS = 1500;
const PLAN_AHEAD = { limitMs: 2500, fallbackMs: 1200 };

export async function startPreview(view: CreatureView, kind: PreviewKind): Promise<void> {
  const { exhibit } = view;
  if (!exhibit || exhibit.evolution || view.query.mode === 'showcase' || !isRunning(view)) {
    view.send('atk', { state: 'fail', why: 'viewer not ready' });
    return;
  }
  if (view.previewTicket) return;
  const ticket = {};
  view.previewTicket = ticket;
  view.keepAwake(AWAKE_MS);
  let hasCode = false;
  try {
    const { AtkPreview } = await import('./attack-preview');
    hasCode = true;
    if (view.previewTicket !== ticket) return;
    view.preview ??= new AtkPreview(view);
    view.preview.run(exhibit, kind);
  } catch (error) {
    // A page remembers a module that failed to load for as long as it lives: only a new page can try again.
    view.send('atk', { state: 'fail', why: messageOf(error), stale: !hasCode });
  } finally {
    if (view.previewTicket === ticket) view.previewTicket = null;
  }
}

export function cancelPreview(view: CreatureView): void {
  view.previewTicket = null;
  view.preview?.stop();
}

export function planPreviewsAhead({ query, exhibit }: CreatureView): void {
  if (query.mode !== 'podium' || !exhibit || !funFlags.on('noHitch3d')) return;
  const plan = (): void => {
    import('./plan')
      .then(({ prePlan }) => prePlan(exhibit.figure.form))
      .catch((error) => report('viewer.prePlan', error));
  };
  whenIdle(plan, PLAN_AHEAD.limitMs, PLAN_AHEAD.fallbackMs);
}
