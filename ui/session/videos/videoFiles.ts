const VIDEO_ENDINGS = /\.(mp4|webm|mov|mkv|m4v|avi|mts|ts)$/i;

/** Files from some disks come without a type: then the name decides. */
export const isVideoFile = ({ type, name }: Pick<File, 'type' | 'name'>) =>
  type.startsWith('video/') || VIDEO_ENDINGS.test(name);
