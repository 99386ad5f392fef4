/**
 * One drawn thing on a 1920 x 1080 canvas, as far as the stores of the open match read it.
 * The drawing tools own all other fields; the stores carry them unchanged.
 */
export interface DrawingElement {
  id: string;
  tool: string;
  /** Seconds of the video between which the element shows; without them it always does. */
  startTime?: number;
  endTime?: number;
}
