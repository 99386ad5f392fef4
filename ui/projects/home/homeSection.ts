import { readStored, removeStored, writeStored } from '../../core/page/storage';

export type HomeSection = 'home' | 'projects';

const KEY = 'zv_home_section';

/** The section that was open last in this session of the window. */
export const readHomeSection = (): HomeSection =>
  readStored(KEY, 'session') === 'projects' ? 'projects' : 'home';

export const saveHomeSection = (section: HomeSection) => writeStored(KEY, section, 'session');

/** The next user starts at home. */
export const forgetHomeSection = () => removeStored(KEY, 'session');
