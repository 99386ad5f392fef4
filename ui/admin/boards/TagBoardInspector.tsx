/*
 * Looks up the tag boards of an account by email, lists the saved versions for a sport, and
 * restores one after consent. A search fills the rows, a row opens its history, and a version in
 * that history can be restored, after which the search runs again. Searches and histories share
 * one askNewest(), so an answer is used just when no later request of either kind has been
 * started. Database errors are thrown by way of inInterfaceLanguage() and end in a notice.
 */
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { TextInput } from '../../core/controls/TextInput';
import { useConfirm } from '../../core/controls/useConfirm';
import type { Language } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { sportLabel } from '../../model/sport';
import { AccountBox, Explained } from '../AccountBox';
import { showActionFailure } from '../actionFailure';
import { rawAdminRpc } from '../adminApi';
import { Block } from '../Panel';
import { inInterfaceLanguage } from '../refusals';
import { useNewest } from '../useNewest';

/** The boards that an account has for one sport. */
interface BoardStatus {
  /**
   * Goes back to the server together with the sport to ask for the history of this row.
   */
  user_id: string;
  sport: string;
  boards: number;
  /**
   * Null or empty leaves out the line with the names.
   */
  board_names: string | null;
  updated_at: string | null;
  history_versions: number;
}

interface BoardVersion {
  /**
   * Names the version to restore, and marks which button in the list is busy.
   */
  id: number | string;
  saved_at: string | null;
  boards: number;
  board_names: string | null;
}

interface History {
  sport: string;
  versions: BoardVersion[];
}

/**
 * Row is a promise by the caller: nothing checks the shape of the data at run time. An error in
 * the reply is thrown, so callers need just one catch, and a reply without data counts as no rows.
 */
async function fetchRows<Row>(name: string, args: Record<string, unknown>): Promise<Row[]> {
  const { data, error } = await rawAdminRpc(name, args);
  if (error) throw inInterfaceLanguage(error);
  return data ?? [];
}

/**
 * Shown in the time zone of the browser, in Egyptian Arabic or British English form; a missing
 * time becomes a dash.
 */
const savedAt = (iso: string | null, lang: Language) =>
  iso ? new Date(iso).toLocaleString(lang === 'ar' ? 'ar-EG' : 'en-GB') : '—';

export function TagBoardInspector() {
  const { lang } = useLang();
  const pick = usePick();
  const showFailure = useFailureToast();
  const [ask, question] = useConfirm();
  const [email, setEmail] = useState('');
  const [isSearching, setSearching] = useState(false);
  // The email is kept with its rows, as the input can be edited after the search. The restore
  // dialog names this one, so it matches the account whose boards are listed.
  const [found, setFound] = useState<{ email: string; rows: BoardStatus[] }>({ email: '', rows: [] });
  const [history, setHistory] = useState<History | null>(null);
  // The id of the version being restored, or null. While it is set, that version's button is busy
  // and the others are disabled, so two restores do not run side by side.
  const [restoring, setRestoring] = useState<BoardVersion['id'] | null>(null);
  const askNewest = useNewest();
  const fail = (error: unknown) => showFailure(error, 'Could not read the boards', 'تعذّرت قراءة اللوحات');
  const countOf = (boards: number) => pick(`${boards} boards`, `اللوحات: ${boards}`);

  async function find() {
    const wanted = email.trim();
    // An empty or blank input sends no request and leaves the earlier result in place.
    if (!wanted) return;
    const isNewest = askNewest();
    setSearching(true);
    // Closed at once, since the open history belongs to the account of the earlier search.
    setHistory(null);
    try {
      const rows = await fetchRows<BoardStatus>('admin_tag_panels_status', { p_email: wanted });
      // A later search or an opened history has taken over, so these rows must not replace what is
      // shown.
      if (!isNewest()) return;
      setFound({ email: wanted, rows });
      // No rows means that no account was found; an account can still be listed with a count of 0,
      // which shows as having no saved boards.
      if (rows.length === 0)
        showNotice({ kind: 'error', en: 'No account with this email', ar: 'لا يوجد حساب بهذا البريد' });
    } catch (error) {
      if (isNewest()) fail(error);
    } finally {
      // Cleared even if the answer was outdated: opening a history outdates a search without
      // touching its busy state, which would otherwise stay on.
      setSearching(false);
    }
  }

  async function openHistory({ user_id, sport }: BoardStatus) {
    const isNewest = askNewest();
    try {
      const versions = await fetchRows<BoardVersion>('list_tag_panels_history', {
        p_user_id: user_id,
        p_sport: sport,
      });
      // The sport is stored with the versions because the heading needs it and the versions do not
      // carry it.
      if (isNewest()) setHistory({ sport, versions });
    } catch (error) {
      if (isNewest()) fail(error);
    }
  }

  async function restore({ id, saved_at, boards }: BoardVersion) {
    const time = savedAt(saved_at, lang);
    const agreed = await ask({
      title: pick('Restore version', 'استعادة نسخة'),
      text: (
        <Explained>
          <AccountBox email={found.email} />
          {pick(
            `Restore version from ${time} (${boards} boards)? The current version is kept in history.`,
            `استعادة نسخة ${time} (اللوحات: ${boards})؟ تبقى النسخة الحالية في السجل.`,
          )}
        </Explained>
      ),
      confirmLabel: pick('Restore', 'استعادة'),
    });
    // The mark is set after consent, so a refused dialog leaves the buttons as they were.
    if (!agreed) return;
    setRestoring(id);
    try {
      const { error } = await rawAdminRpc('restore_tag_panels_version', { p_history_id: id });
      if (error) throw inInterfaceLanguage(error);
      showNotice({
        kind: 'success',
        en: 'Restored — applies next time the user opens Tag',
        ar: 'تمت الاستعادة — تُطبَّق عند فتح المستخدم للتاج',
      });
      // Reads the counts and times again and closes the history, which lacks the change just made.
      // find() handles its own failures, so a failed reload is not reported as a failed restore.
      await find();
    } catch (error) {
      showActionFailure(error);
    } finally {
      setRestoring(null);
    }
  }

  return (
    <Block title={pick('Inspect & restore tag boards for any account', 'فحص واستعادة لوحات التاج لأي حساب')}>
      {question}
      <div className="flex gap-2">
        <TextInput
          dir="ltr"
          type="email"
          autoComplete="off"
          aria-label={pick('Email', 'البريد')}
          placeholder="name@example.com"
          value={email}
          onChange={(event) => setEmail(event.target.value)}
          onKeyDown={(event) => event.key === 'Enter' && !isSearching && void find()}
        />
        <Button busy={isSearching} onClick={find}>
          {pick('Find', 'بحث')}
        </Button>
      </div>
      {found.rows.map((status) => (
        <div key={status.sport} className="flex items-center gap-2 border-b py-2">
          <div className="min-w-0 flex-1">
            <b className="font-semibold">{sportLabel(status.sport, lang)}</b> ·{' '}
            <span className={status.boards > 0 ? 'text-success' : 'text-warning'}>
              {status.boards > 0 ? countOf(status.boards) : pick('No saved boards', 'لا توجد لوحات محفوظة')}
            </span>
            {status.board_names && <Names text={status.board_names} />}
            <p className="text-muted-foreground text-xs">
              {pick('Last saved', 'آخر حفظ')}: <bdi>{savedAt(status.updated_at, lang)}</bdi>
            </p>
          </div>
          <Button size="sm" variant="ghost" className="text-primary-text" onClick={() => openHistory(status)}>
            {`${pick('History', 'السجل')} (${status.history_versions})`}
          </Button>
        </div>
      ))}
      {history && (
        <div className="mt-3">
          <h4 className="font-semibold">
            {pick(`${sportLabel(history.sport, 'en')} versions`, `نسخ ${sportLabel(history.sport, 'ar')}`)}
          </h4>
          {history.versions.length === 0 && (
            <p className="text-muted-foreground">
              {pick(
                'No previous versions yet (history starts now)',
                'لا توجد نسخ سابقة بعد (يبدأ السجل الآن)',
              )}
            </p>
          )}
          <div className="max-h-60 overflow-y-auto">
            {history.versions.map((version) => (
              <div key={version.id} className="flex items-center gap-2 border-b py-1.5">
                <div className="min-w-0 flex-1">
                  <bdi>{savedAt(version.saved_at, lang)}</bdi> · {countOf(version.boards)}
                  {version.board_names && <Names text={version.board_names} />}
                </div>
                <Button
                  size="sm"
                  variant="outline"
                  busy={restoring === version.id}
                  disabled={restoring !== null && restoring !== version.id}
                  onClick={() => restore(version)}
                >
                  {pick('Restore', 'استعادة')}
                </Button>
              </div>
            ))}
          </div>
        </div>
      )}
    </Block>
  );
}

/**
 * Long lists of names are cut to one line, with the full text in the tooltip. The bdi element
 * keeps names of either writing direction from reordering the text around them.
 */
const Names = ({ text }: { text: string }) => (
  <p title={text} className="truncate text-muted-foreground text-xs">
    <bdi>{text}</bdi>
  </p>
);
