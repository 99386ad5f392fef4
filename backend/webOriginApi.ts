import { sameText } from './accessTokens';
import { type AiAnalysis, answerAiAnalysis } from './aiAnalysisApi';
import type { Caller } from './database';
import type { Reply, Request } from './http';
import { answerUiFile } from './uiFiles';

export interface Tokens {
  access_token: string;
  refresh_token: string;
}

/** What the web origin asks of the backend behind it. Refusals are thrown. */
export interface Project {
  signIn(sent: { email: string; password: string | undefined }, request: Request): Promise<Tokens>;
  /** Without tokens while the address waits for its confirmation. */
  signUp(
    sent: { email: string; password: string | undefined; data: object },
    request: Request,
  ): Promise<Tokens | { user: unknown }>;
  recover(email: string, request: Request): Promise<unknown>;
  isDisposable(email: string): Promise<boolean>;
  /** Access tokens outlive the suspension of their account, and its end: then it is "anon" who asks. */
  activeCaller(request: Request): Promise<Caller>;
  pushFootballBoards(request: Request): Promise<Reply>;
}

export interface WebOrigin {
  project: Project;
  /** The key by which the desktop application is known; without one nobody is let in. */
  desktopKey: string;
  aiAnalysis: AiAnalysis;
  /** The built interface; without it there are no pages. */
  uiDir?: string;
  /** What pages are told about this deployment. Anybody can read it. */
  pageSettings: () => object;
}

/** Answers everything at the address of the web application: three routes, its files, and the page itself. */
export async function answerWebOrigin(origin: WebOrigin, request: Request): Promise<Reply> {
  switch (request.path) {
    case '/api/desktop-auth':
      return answerDesktopSignIn(origin, request);
    case '/api/push-football-panels':
      return origin.project.pushFootballBoards(request);
    case '/api/ai-analysis':
      return answerAiAnalysis(origin.aiAnalysis, await origin.project.activeCaller(request), request);
  }
  const isPage = request.method === 'GET' || request.method === 'HEAD';
  if (!origin.uiDir || !isPage || request.path.startsWith('/api/')) {
    return { status: 404, body: { error: 'Not found' } };
  }
  return answerUiFile(origin.uiDir, request, origin.pageSettings());
}

// What the sign-in screen knows by another name than the account service.
const DESKTOP_CODES: Record<string, string> = {
  validation_failed: 'invalid_email',
  over_request_rate_limit: 'rate_limit',
  over_email_send_rate_limit: 'rate_limit',
};

/** Sign-in, sign-up and password reset for the desktop application. */
async function answerDesktopSignIn({ project, desktopKey }: WebOrigin, request: Request): Promise<Reply> {
  const key = request.headers['x-brellik-desktop-key'];
  if (!desktopKey || typeof key !== 'string' || !sameText(key, desktopKey)) {
    return refused(403, 'desktop_only', 'This path is for the desktop app only');
  }
  const { mode = 'login', email, password, displayName } = sentFields(request.body);
  if (!email) return refused(400, 'invalid_email', 'Invalid email address');
  if (mode !== 'forgot' && !password) return refused(400, 'password_required', 'Password required');
  try {
    if (mode === 'forgot') {
      await project.recover(email, request);
      return { status: 200, body: { ok: true } };
    }
    if (mode !== 'signup') return signedIn(await project.signIn({ email, password }, request));
    if (await project.isDisposable(email)) {
      return refused(400, 'disposable_email', 'Disposable email addresses are not allowed');
    }
    const data = displayName ? { display_name: displayName } : {};
    const outcome = await project.signUp({ email, password, data }, request);
    return 'access_token' in outcome
      ? signedIn(outcome)
      : refused(403, 'email_not_confirmed', 'Email not confirmed: open the link that was sent to it');
  } catch (error) {
    const { reply } = error as { reply?: Reply };
    if (!reply) throw error;
    const { code, message } = reply.body as { code: string; message: string };
    return refused(reply.status, DESKTOP_CODES[code] ?? code, message);
  }
}

const refused = (status: number, error: string, message: string): Reply => ({
  status,
  body: { ok: false, error, message },
});

const signedIn = ({ access_token, refresh_token }: Tokens): Reply => ({
  status: 200,
  body: { ok: true, access_token, refresh_token },
});

function sentFields(body: string): Record<string, string | undefined> {
  try {
    const fields = Object.entries(JSON.parse(body)).filter(([, value]) => typeof value === 'string');
    return Object.fromEntries(fields) as Record<string, string>;
  } catch {
    return {};
  }
}
