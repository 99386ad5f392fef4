import { VIDEO_TYPES } from '../../../bridge/fileTypes';

const isVideoName = (name: string) =>
  Object.keys(VIDEO_TYPES).some((ending) => name.toLowerCase().endsWith(ending));

/** Files from some disks come without a type: then the name decides. */
export const isVideoFile = ({ type, name }: Pick<File, 'type' | 'name'>) =>
  type.startsWith('video/') || isVideoName(name);
