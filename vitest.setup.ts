// A busy machine may take several times as long as a free one: `findBy…` and `waitFor` give up after a second.
if (typeof document !== 'undefined') {
  const { configure } = await import('@testing-library/react');
  configure({ asyncUtilTimeout: 10_000 });
}

export {};
