export interface RatingPillar<Text = string> {
  /** 0 to 10, to one decimal. */
  score: number;
  /** Events that the pillar rests on. */
  contributing: number;
  highlights: Text[];
}

export const emptyPillar = () => ({ score: 0, contributing: 0, highlights: [] });

/** A highlight that nothing stands behind is left out. */
export const highlightsOf = <Text>(...highlights: (readonly [count: number, text: Text])[]): Text[] =>
  highlights.flatMap(([count, text]) => (count > 0 ? [text] : []));
