/** The drawing canvas: all positions are its pixels, whatever its size on the screen. */
export const CANVAS_WIDTH = 1920;
export const CANVAS_HEIGHT = 1080;
