import type { GateUser, Navigation } from './gate';

interface MainScreensProps {
  user: GateUser;
  navigation: Navigation;
  navigate: (step: Partial<Navigation>) => void;
  onLogout: () => void;
}

export function MainScreens(_: MainScreensProps) {
  return null;
}
