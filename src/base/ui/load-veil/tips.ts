// The gameplay tips of the loading veil. The match page carries no app texts, so it asks the app's window for them.

const TIPS = [
  ['cover', 'Stay near rocks and logs: solid cover blocks enemy shots.'],
  ['bush', 'Stand in a bush to vanish from your rivals.'],
  ['charge', 'Landing hits charges your SUPER. Then unleash it.'],
  ['water', 'Water slows you down. Go around the lakes.'],
  ['types', 'Type matters: fire beats nature, water beats fire.'],
  ['move', 'Keep moving: standing still makes you an easy target.'],
  ['top4', 'Top 4 earn trophies. Survive to place high.'],
] as const;

export const tips: readonly string[] = TIPS.map(([, english]) => english);

export function tipText(position: number): string {
  const [id, english] = TIPS[position % TIPS.length];
  try {
    const texts = [window, window.parent]
      .map((page) => page.MV?.i18n)
      .find((found) => found && found.lang !== 'en');
    return texts ? texts.t(`results.tip.${id}`) : english;
  } catch {
    return english; // The parent belongs to another site.
  }
}
