import { createAiAnalysis } from './aiAnalysisApi';
import { type HostedProject, hostedProject } from './hostedProject';
import { listen } from './http';
import type { LanguageModel } from './languageModel';
import { answerWebOrigin } from './webOriginApi';

interface WebOriginOptions {
  /** 0 takes a free one. */
  port: number;
  project: HostedProject;
  /** The key that the shell sends with desktop sign-ins. */
  desktopKey: string;
  /** The built UI. */
  uiDir: string;
  /** Writes the AI analyses; without it users get those of the rules. */
  languageModel?: LanguageModel;
  /** Further settings of the page. Anybody can read them. */
  pageSettings?: object;
}

/** The web application of a hosted project, and the server API of its desktop applications. It keeps nothing. */
export async function startWebOrigin({ port, project, ...options }: WebOriginOptions) {
  const webOrigin = {
    project: hostedProject(project),
    desktopKey: options.desktopKey,
    aiAnalysis: createAiAnalysis(options.languageModel),
    uiDir: options.uiDir,
    pageSettings: () => ({ backendUrl: project.url, backendKey: project.key, ...options.pageSettings }),
  };
  const server = await listen({
    port,
    answer: (request) => answerWebOrigin(webOrigin, request),
    isPublic: true,
  });
  return { url: `http://127.0.0.1:${server.port}`, close: server.close };
}
