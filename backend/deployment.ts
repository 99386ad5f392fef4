import { type Environment, settingIn } from '../bridge/settingsFile';
import type { LanguageModel } from './languageModel';

/** Whom users of the web page can ask for help. */
export const supportIn = (env: Environment) => ({
  supportEmail: settingIn(env, 'ZV_SUPPORT_EMAIL'),
  supportWhatsapp: settingIn(env, 'ZV_SUPPORT_WHATSAPP'),
  whatsappShare: settingIn(env, 'ZV_WHATSAPP_SHARE'),
});

export function languageModelIn(env: Environment): LanguageModel | undefined {
  const key = settingIn(env, 'GEMINI_API_KEY');
  if (!key) return undefined;
  return {
    key,
    // Named models are switched off after a year or so.
    name: settingIn(env, 'ZV_AI_MODEL') ?? 'gemini-flash-latest',
    url: settingIn(env, 'ZV_AI_URL')?.replace(/\/$/, '') ?? 'https://generativelanguage.googleapis.com',
  };
}
