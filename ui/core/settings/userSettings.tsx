/*
 * Keeps the user's settings in React state, loads them once from stored JSON and shares them
 * through a context. Each setter goes through the one merging function, and an effect writes the
 * whole object back after a change.
 */
import { createContext, type ReactNode, useCallback, useContext, useEffect, useMemo, useState } from 'react';
import { readJson, writeStored } from '../page/storage';

/** Settings of this device. */
export interface UserSettings {
  playbackSpeed: number;
  autoSave: boolean;
  showNotifications: boolean;
}

const SETTINGS_KEY = 'zv_user_settings_v1';

export function readStoredUserSettings(): UserSettings {
  // Object() turns null or a plain value into an object, so the reads below can't throw when
  // nothing is stored.
  const stored = Object(readJson(SETTINGS_KEY)) as Record<string, unknown>;
  // A speed that is missing, 0 or not a number becomes 1. The two switches are on unless exactly
  // false was stored.
  return {
    playbackSpeed: Number(stored.playbackSpeed) || 1,
    autoSave: stored.autoSave !== false,
    showNotifications: stored.showNotifications !== false,
  };
}

interface UserSettingsValue extends UserSettings {
  setPlaybackSpeed: (playbackSpeed: number) => void;
  setAutoSave: (autoSave: boolean) => void;
  setShowNotifications: (showNotifications: boolean) => void;
  /** Merges what is given over the current settings. */
  hydrate: (settings: Partial<UserSettings>) => void;
}

const UserSettingsContext = createContext<UserSettingsValue | null>(null);

export function UserSettingsProvider({ children }: { children: ReactNode }) {
  const [settings, setSettings] = useState(readStoredUserSettings);
  useEffect(() => void writeStored(SETTINGS_KEY, JSON.stringify(settings)), [settings]);
  // Merging into the current state, not the one last drawn, lets two setters called in one event
  // both take effect.
  const hydrate = useCallback(
    (change: Partial<UserSettings>) => setSettings((current) => ({ ...current, ...change })),
    [],
  );
  const value = useMemo(
    (): UserSettingsValue => ({
      ...settings,
      setPlaybackSpeed: (playbackSpeed) => hydrate({ playbackSpeed }),
      setAutoSave: (autoSave) => hydrate({ autoSave }),
      setShowNotifications: (showNotifications) => hydrate({ showNotifications }),
      hydrate,
    }),
    [settings, hydrate],
  );
  return <UserSettingsContext value={value}>{children}</UserSettingsContext>;
}

export function useUserSettings(): UserSettingsValue {
  const value = useContext(UserSettingsContext);
  if (!value) throw new Error('useUserSettings must be used within UserSettingsProvider');
  return value;
}
