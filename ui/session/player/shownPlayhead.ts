type Watch = (seconds: number) => void;

const watchers = new Set<Watch>();

/** The player says where its picture stands: at every frame while it plays. */
export const tellShownPlayhead: Watch = (seconds) => {
  for (const watch of watchers) watch(seconds);
};

/** For what moves with the picture beside the player. The clock of the match goes on in larger steps. */
export function watchShownPlayhead(watch: Watch): () => void {
  watchers.add(watch);
  return () => void watchers.delete(watch);
}
