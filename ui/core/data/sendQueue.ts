/**
 * For what is kept on this device until the account has it: one request a record at a time, and of those that
 * wait only the newest. The answer comes once nothing waits any more, and tells how the last request ended.
 */
export function createSendQueue() {
  const waiting = new Map<string, () => Promise<unknown>>();
  const running = new Map<string, Promise<void>>();

  async function run(recordId: string) {
    let failure: { error: unknown } | null = null;
    for (let request = waiting.get(recordId); request; request = waiting.get(recordId)) {
      waiting.delete(recordId);
      failure = await Promise.resolve()
        .then(request)
        .then(
          () => null,
          (error) => ({ error }),
        );
    }
    running.delete(recordId);
    if (failure) throw failure.error;
  }

  return function send(recordId: string, request: () => Promise<unknown>): Promise<void> {
    waiting.set(recordId, request);
    const sending = running.get(recordId) ?? run(recordId);
    running.set(recordId, sending);
    return sending;
  };
}
