/*
 * Draws the dialog in which access to a match or to its project is granted and withdrawn. The
 * chosen scope is turned into one target, and the list of people, the link and the arguments of
 * createShare all follow from it, so they can't disagree. Adding a person prepares the data,
 * creates the share and refetches the list; removing asks first, revokes and refetches too.
 * PeopleWithAccess gets only the resulting rows and callbacks, and a failed change reaches it as
 * `problem`.
 */
import { useQuery } from '@tanstack/react-query';
import { Folder, Share2, TriangleAlert, Trophy } from 'lucide-react';
import { useState } from 'react';
import { Dialog } from '../core/controls/Dialog';
import { Segmented } from '../core/controls/Segmented';
import { useConfirm } from '../core/controls/useConfirm';
import { getDataAdapter } from '../core/data/getDataAdapter';
import { isDesktop } from '../core/page/desktop';
import { isolated } from '../core/texts/direction';
import { type InBothLanguages, useLang, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { wait } from '../core/wait';
import { ClipsSent } from './dialog/ClipsSent';
import { PeopleWithAccess } from './dialog/PeopleWithAccess';
import { isOnlyHere, ShareLink } from './dialog/ShareLink';
import {
  buildShareLink,
  createShare,
  revokeShare,
  SHARE_LIMIT,
  type SharedTarget,
  type ShareError,
  type ShareRole,
  type ShareRow,
  shareErrorMessage,
} from './shareApi';
import { projectIdOf, projectNameOf, sharesOf } from './shareQueries';

/**
 * Milliseconds that add waits before its one further attempt, after createShare has failed with
 * not_synced.
 */
const SYNC_WAIT_MS = 2500;

interface ShareDialogProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** One of the two, or both. */
  matchId?: string;
  projectId?: string;
  /** Names the match, or the project where there is no match. */
  title?: string;
  /** Stores what is on the way before others are let in. */
  beforeShare?: () => Promise<unknown>;
}

/** Who may follow a match or a project: the owner adds people, removes them, and sends them the link. */
export default function ShareDialog({
  open,
  onOpenChange,
  matchId,
  projectId: givenProjectId,
  title,
  beforeShare,
}: ShareDialogProps) {
  const { lang } = useLang();
  const pick = usePick();
  const ar = lang === 'ar';
  const [ask, question] = useConfirm();
  const found = useQuery({
    ...projectIdOf(matchId ?? ''),
    enabled: open && Boolean(matchId) && !givenProjectId,
  });
  // A given id wins, and the lookup is then disabled. While this is null the scope stays on the
  // match, if there is one, and the switch between match and project isn't drawn.
  const projectId = givenProjectId ?? found.data ?? null;
  const { data: projectName } = useQuery({
    ...projectNameOf(projectId ?? ''),
    enabled: open && Boolean(projectId),
  });
  // Held back until the project lookup has ended, so that the first request already carries the
  // project's id. A disabled lookup is not "loading", so a given project id doesn't block this.
  const shares = useQuery({ ...sharesOf(matchId, projectId), enabled: open && !found.isLoading });

  const [chosenScope, setScope] = useState<SharedTarget['kind']>('match');
  // What was chosen is only a wish. The default 'match' becomes 'project' when there is no
  // matchId, and a chosen 'project' falls back to 'match' while a match has no known project.
  const scope = matchId && !(chosenScope === 'project' && projectId) ? 'match' : 'project';
  const target: SharedTarget = { kind: scope, id: (scope === 'match' ? matchId : projectId) ?? '' };
  // The title belongs to the match where there is one, so the project scope then needs the fetched
  // name. Without a match the title is already that of the project.
  const name = scope === 'match' || !matchId ? title : projectName;
  const all = shares.data ?? [];
  // The rows can cover the match and its project together; only those of the chosen target are
  // listed and counted against the limit. With one row for the match and two for the project, this
  // gives 1 person under 'match' and 2 under 'project'.
  const people = all.filter((share) => (scope === 'match' ? share.match_id : share.project_id) === target.id);
  const link = buildShareLink(target);
  /** Here, not as a notice: in a match those show below the dialog, where nobody sees them. */
  const [problem, setProblem] = useState<InBothLanguages | null>(null);

  // What beforeShare stores has to be finished before the desktop sync can pass it on, hence the
  // order. A rejection of either step is swallowed: createShare is tried all the same, and its
  // error is the one shown.
  async function prepare() {
    await beforeShare?.().catch(() => {});
    if (isDesktop()) {
      await getDataAdapter()
        .syncNow()
        .catch(() => {});
    }
  }

  /** Answers whether the person was added. */
  async function add(email: string, role: ShareRole): Promise<boolean> {
    setProblem(null);
    try {
      await prepare();
      // Only not_synced is tried again, and only once, with a second prepare after the pause.
      // Other errors, and whatever the second attempt throws, go to the outer catch.
      await createShare(target, email, role).catch(async (error: ShareError) => {
        if (error.code !== 'not_synced') throw error;
        await wait(SYNC_WAIT_MS);
        await prepare();
        return createShare(target, email, role);
      });
    } catch (error) {
      setProblem(bothMessages(error));
      return false;
    }
    showNotice({
      kind: 'success',
      ...(isOnlyHere(link)
        ? { en: 'Shared', ar: 'تمت المشاركة' }
        : { en: 'Shared — send the link to the person', ar: 'تمت المشاركة — أرسل الرابط إلى الشخص' }),
    });
    // Awaited before the answer, so the form stays busy until the list has been asked for again.
    await shares.refetch();
    return true;
  }

  async function remove(share: ShareRow) {
    setProblem(null);
    const email = share.viewer_email;
    // Hides the outer `question`, the element of useConfirm, within this function.
    const question = pick(`Remove access for ${email}?`, `إزالة وصول ${isolated(email)}؟`);
    const confirmLabel = pick('Remove access', 'إزالة الوصول');
    if (!(await ask({ title: question, confirmLabel, danger: true }))) return;
    try {
      await revokeShare(share.id);
    } catch (error) {
      setProblem(bothMessages(error));
    }
    // Also runs after a failed revoke, so the list shows the current state, for instance when the
    // share was already gone.
    await shares.refetch();
  }

  // The link is offered once the chosen target has at least one person. If the shares can't be
  // loaded, an alert takes the place of the list, the form and the sent clips. The confirmation is
  // drawn beside the Dialog, not within it.
  return (
    <>
      <Dialog
        open={open}
        onClose={() => onOpenChange(false)}
        icon={<Share2 className="mt-1.5 size-4 shrink-0" aria-hidden />}
        title={pick('Live share with your staff', 'مشاركة مباشرة مع طاقمك')}
        description={pick(
          `Share with one coach or two performance analysts (max ${SHARE_LIMIT}). They see live events + reports (view only). Full camera video is not streamed — during live you can share a specific event clip with the coach only from the clip menu.`,
          `شارك مع مدرب واحد أو محللَي أداء (الحد الأقصى: ${SHARE_LIMIT}). يرون الأحداث المباشرة والتقارير (للمشاهدة فقط). لا يُبث فيديو الكاميرا كاملاً — أثناء المباراة يمكنك مشاركة مقطع حدث محدد مع المدرب فقط من قائمة المقطع.`,
        )}
        footer={people.length > 0 && !shares.error && <ShareLink link={link} kind={scope} name={name} />}
        className="flex flex-col gap-3.5 [&>*]:shrink-0"
      >
        {matchId && projectId && (
          <Segmented
            label={pick('What is shared', 'ما تتم مشاركته')}
            value={scope}
            onChange={setScope}
            className="flex max-sm:[&>button]:h-9.5"
            options={[
              { value: 'match', label: pick('This match only', 'هذه المباراة فقط') },
              { value: 'project', label: pick('Whole project', 'المشروع كاملاً') },
            ]}
          />
        )}
        {name && (
          <p className="-mt-1 flex items-center gap-2 text-muted-foreground text-xs [&_svg]:size-4 [&_svg]:shrink-0">
            {scope === 'match' ? <Trophy aria-hidden /> : <Folder aria-hidden />}
            <bdi className="truncate font-semibold">{name}</bdi>
          </p>
        )}
        {shares.error ? (
          <p role="alert" className="flex gap-2.5 rounded-md bg-warning/10 px-3 py-2.5">
            <TriangleAlert className="mt-0.5 size-4 shrink-0 text-warning" aria-hidden />
            <ProblemText error={shares.error} ar={ar} />
          </p>
        ) : (
          <>
            <PeopleWithAccess
              people={people}
              isLoading={found.isLoading || shares.isPending}
              isOnlyHere={isOnlyHere(link)}
              hasProjectShares={scope === 'match' && all.some((share) => share.project_id)}
              onAdd={add}
              onRemove={(share) => void remove(share)}
              problem={problem?.[lang]}
            />
            {matchId && <ClipsSent matchId={matchId} ask={ask} />}
          </>
        )}
      </Dialog>
      {question}
    </>
  );
}

/**
 * Both wordings are made when the error occurs, so a later change of language needs no access to
 * the error.
 */
const bothMessages = (error: unknown): InBothLanguages => ({
  en: shareErrorMessage(error, false),
  ar: shareErrorMessage(error, true),
});

/** A part of its own, so that the failure is worded once and not at each drawing. */
function ProblemText({ error, ar }: { error: Error; ar: boolean }) {
  // The initializer runs at mount only: a change of `ar` just picks the other of the two stored
  // texts.
  const [texts] = useState(() => bothMessages(error));
  return <span>{ar ? texts.ar : texts.en}</span>;
}
