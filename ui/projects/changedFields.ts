/** Only what was edited goes out: the rest may have changed on another computer since the form was opened. */
export const changedFields = <Fields extends object>(opened: Partial<Fields>, edited: Fields) =>
  Object.fromEntries(
    Object.entries(edited).filter(([name, value]) => value !== opened[name as keyof Fields]),
  ) as Partial<Fields>;
