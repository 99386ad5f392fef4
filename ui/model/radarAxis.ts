/** One labelled value of a radar chart, on the chart's own scale. */
export interface RadarAxis {
  axis: string;
  value: number;
}
