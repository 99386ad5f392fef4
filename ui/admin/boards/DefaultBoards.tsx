/*
 * Lets an administrator seed factory boards, save their own boards as the default for a sport, or
 * push them to all accounts. Seeding and pushing ask for consent first; saving does not. The
 * writing goes through run(), which marks the action as busy, reports a failure and clears the
 * mark at the end. The cloud module does the storing, while this component picks the source
 * boards, checks that there are some, and reports the counts that come back.
 */
import { Users } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Segmented } from '../../core/controls/Segmented';
import { useConfirm } from '../../core/controls/useConfirm';
import type { Sport } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { sportLabel } from '../../model/sport';
import { ADMIN_SPORTS } from '../adminSections';
import { Block, LastResort, QUIET_DANGER } from '../Panel';
import { readAdminPanelsForSport } from './appDefaults';

/**
 * Imported on demand, so the board code is fetched when an action first needs it; later calls get
 * the module that is already loaded.
 */
const loadCloud = async () => (await import('../../boards/panelCloud')).tagPanelCloudModule;

/** The administrator's boards as the account keeps them. */
const fetchOwnPanels = async (adminId: string, sport: Sport) =>
  (await loadCloud()).fetchUserTagPanelsForSport(adminId, sport);

type Action = 'seed' | 'save' | 'apply';

interface DefaultBoardsProps {
  /**
   * The administrator: the boards are read from this account, and the id goes along with the
   * defaults that are saved.
   */
  userId: string;
  /** The form above is being saved. */
  isSaving: boolean;
}

/** Which boards new accounts get; and the one way to give boards to those who have their own. */
export function DefaultBoards({ userId, isSaving }: DefaultBoardsProps) {
  const { t, lang } = useLang();
  const pick = usePick();
  const showFailure = useFailureToast();
  // ask() waits for the answer to the dialog, which appears through the question element rendered
  // at the end of the block.
  const [ask, question] = useConfirm();
  const [sport, setSport] = useState<Sport>('football');
  // A list, since different actions can overlap: with 'save' running, starting 'seed' gives
  // ['save', 'seed'], and when 'save' ends 'seed' is still busy.
  const [running, setRunning] = useState<readonly Action[]>([]);

  // Never rejects because of act(): a failure ends in a notice. Both updates work on the current
  // list rather than the one of this render, or an action that ends late would bring back or drop
  // the marks of others.
  async function run(action: Action, act: () => Promise<void>) {
    setRunning((now) => [...now, action]);
    try {
      await act();
    } catch (error) {
      showFailure(error, 'The boards were not saved', 'لم يتم حفظ اللوحات');
    } finally {
      setRunning((now) => now.filter((other) => other !== action));
    }
  }

  async function seed() {
    const title = pick(
      'Seed factory boards (Football + Handball)',
      'زرع لوحات المصنع (كرة القدم + كرة اليد)',
    );
    const text = pick(
      'This replaces the default boards AND your own boards (Football + Handball) with the original factory boards. Other accounts are only affected if they have no boards. (Your previous boards can be restored from the inspector below.) Continue?',
      'سيستبدل هذا اللوحات الافتراضية ولوحاتك أنت (كرة القدم + كرة اليد) بلوحات المصنع الأصلية. لا تتأثر الحسابات الأخرى إلا إذا كانت بلا لوحات. (يمكن استعادة لوحاتك السابقة من أداة الفحص أدناه.) متابعة؟',
    );
    // Asked before run(), so the button is not busy while the dialog is open and a refusal leaves
    // nothing to undo.
    if (!(await ask({ title, text }))) return;
    await run('seed', async () => {
      const { football, handball, applied } = await (await loadCloud()).seedFactoryPanelsToPlatform(userId);
      showNotice({
        kind: 'success',
        en: `Done: football ${football} · handball ${handball} · applied to ${applied} accounts`,
        ar: `تم: كرة القدم ${football} · كرة اليد ${handball} · الحسابات المطبَّق عليها: ${applied}`,
      });
    });
  }

  async function saveAsDefault() {
    const names = { en: sportLabel(sport, 'en'), ar: sportLabel(sport, 'ar') };
    // The boards from readAdminPanelsForSport() come first; the account is asked just when that
    // gives null or undefined. An empty list does not lead to the account: it ends in the notice
    // below, as does a failed fetch, which is turned into null here.
    const panels =
      readAdminPanelsForSport(sport, userId) ?? (await fetchOwnPanels(userId, sport).catch(() => null));
    if (!panels?.length) {
      showNotice({
        kind: 'error',
        en: `Open a ${names.en} Tag view and customize panels first`,
        ar: `افتح واجهة تاج ${names.ar} وخصّص اللوحات أولاً`,
      });
      return;
    }
    // The boards were settled above, so from here on a rejected save is reported by run() and the
    // success notice is skipped.
    await run('save', async () => {
      const cloud = await loadCloud();
      await cloud.saveGlobalTagPanelDefaults(panels, userId, sport);
      // Only accounts without boards get them: what users made stays theirs.
      const applied = sport === 'football' ? await cloud.applyDefaultsToAllUsers().catch(() => 0) : 0;
      showNotice({
        kind: 'success',
        en: `${names.en} panels saved as default${applied ? ` · applied to ${applied} accounts` : ''}`,
        ar: `تم حفظ لوحات ${names.ar} كافتراضية${applied ? ` · الحسابات المطبَّق عليها: ${applied}` : ''}`,
      });
    });
  }

  // Unlike saveAsDefault(), this ignores the chosen sport: football is required and handball is
  // taken along if there is any.
  async function applyToAll() {
    const title = t('applyToAllUsers');
    const text = pick(
      'This overwrites football boards for EVERY account with the admin boards (Game Phases → Individual → Scouting). Continue?',
      'سيستبدل هذا لوحات كرة القدم لكل حساب بلوحات الأدمن (مراحل اللعب ← فردي ← السكوتينج). متابعة؟',
    );
    if (!(await ask({ title, text, confirmLabel: title, danger: true }))) return;
    await run('apply', async () => {
      const cloud = await loadCloud();
      // The reverse order of saveAsDefault(): the account's boards win, and
      // readAdminPanelsForSport() fills in when there are none. A failed fetch is not caught here,
      // so it stops the action through run() instead of falling back.
      const ownPanels = async (asked: Sport) =>
        (await fetchOwnPanels(userId, asked)) ?? readAdminPanelsForSport(asked, userId);
      const football = await ownPanels('football');
      if (!football?.length) {
        showNotice({
          kind: 'error',
          en: 'Open Football Tag view and save panels first',
          ar: 'افتح واجهة تاج كرة القدم واحفظ اللوحات أولاً',
        });
        // Nothing has been written yet at this point, and run() still clears the busy mark.
        return;
      }
      await cloud.saveGlobalTagPanelDefaults(football, userId, 'football');
      const handball = await ownPanels('handball');
      // Without handball boards the stored handball default stays as it is, and the football push
      // goes on.
      if (handball?.length) await cloud.saveGlobalTagPanelDefaults(handball, userId, 'handball');
      // A failure here counts as 0 and does not hold up the push that follows, whose own count is
      // the one shown.
      await cloud.applyDefaultsToAllUsers().catch(() => 0);
      const { upserted, order } = await cloud.forcePushFootballPanelsToAllUsers();
      showNotice({
        kind: 'success',
        en: `Applied boards to ${upserted} accounts · ${order.join(' → ')}`,
        ar: `الحسابات التي طُبّقت عليها اللوحات: ${upserted} · ${order.join(' ← ')}`,
      });
    });
  }

  // Made to be spread into a Button, so that each one is busy for its own action alone.
  const stateOf = (action: Action) => ({ busy: running.includes(action) });
  const name = sportLabel(sport, lang);
  return (
    <Block>
      <p className="text-muted-foreground text-xs">
        {pick(
          'Tag board buttons: save your current boards as the default per sport. Defaults reach new accounts and accounts without boards only — user edits are never overwritten.',
          'أزرار لوحات التاج: احفظ لوحاتك الحالية كافتراضية لكل رياضة. تصل للحسابات الجديدة والحسابات بلا لوحات فقط — لا تُستبدل تعديلات المستخدمين أبداً.',
        )}
      </p>
      <div className="my-2.5 flex flex-wrap items-center gap-2">
        <Segmented
          label={pick('Sport', 'الرياضة')}
          value={sport}
          onChange={setSport}
          options={ADMIN_SPORTS.map((id) => ({ value: id, label: sportLabel(id, lang) }))}
        />
        <Button {...stateOf('save')} onClick={saveAsDefault}>
          {pick(`Save ${name} panels as default`, `حفظ لوحات ${name} كافتراضية`)}
        </Button>
      </div>
      <Button variant="outline" {...stateOf('seed')} onClick={seed}>
        {pick('Seed factory boards (Football + Handball)', 'زرع لوحات المصنع (كرة القدم + كرة اليد)')}
      </Button>
      <LastResort>
        <Button
          variant="ghost"
          className={QUIET_DANGER}
          icon={<Users />}
          disabled={isSaving}
          {...stateOf('apply')}
          onClick={applyToAll}
        >
          {t('applyToAllUsers')}
        </Button>
      </LastResort>
      {question}
    </Block>
  );
}
