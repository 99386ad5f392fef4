/*
 * The menu for importing and exporting project files, with a dialog for choosing among several
 * projects. The work itself is done by the transfer object from the caller; here it is only
 * decided what to start and when. Its busy flag disables the menu's entries and the projects in
 * the dialog, so that no second transfer is started from here while one runs. The import entry
 * appears only where the feature is visible, whereas export is offered regardless.
 */
import { ChevronDown, Download, LoaderCircle, Upload } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Menu } from '../../core/controls/Menu';
import { Name } from '../../core/controls/Name';
import { useFilePicker } from '../../core/controls/useFilePicker';
import type { ProjectRow } from '../../core/data/records';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { inBothLanguages, useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { ProjectFiles } from './useProjectFiles';

/**
 * Only a filter for the browser's file dialog, which the user can get around, so the import has to
 * check the content itself.
 */
const ACCEPTED = '.json,.zvworkspace.json,.zvproject.json,application/json';

interface FileMenuProps {
  /**
   * Used both to decide how an export starts and as the list in the dialog.
   */
  projects: readonly ProjectRow[];
  transfer: ProjectFiles;
}

/** Imports and exports whole projects. */
export function FileMenu({ projects, transfer: { isBusy, exportOne, importFile } }: FileMenuProps) {
  const { t } = useLang();
  const pick = usePick();
  const { visible } = useFeatureVisibility();
  // Whether the dialog with the projects is open. It concerns exports alone; an import goes
  // straight to the file picker.
  const [isChoosing, setIsChoosing] = useState(false);
  // The picker is opened from the menu, but its input is rendered outside, next to the menu, so it
  // does not depend on the menu's content being mounted.
  const [openPicker, input] = useFilePicker(ACCEPTED, importFile);

  // Asks only when there is something to choose: no project gives an error notice, a single one is
  // exported at once, and two or more open the dialog.
  function exportFromMenu() {
    // Two entries are enough to tell none, one and several apart.
    const [first, second] = projects;
    if (!first) showNotice({ kind: 'error', ...inBothLanguages('noProjectsExport') });
    else if (second) setIsChoosing(true);
    else void exportOne(first.id);
  }

  return (
    <>
      <Menu
        align="end"
        trigger={
          <Button busy={isBusy}>
            {t('file')}
            <ChevronDown aria-hidden />
          </Button>
        }
        heading={pick('Import / Export', 'استيراد / تصدير')}
        items={[
          ...(visible('projectImport')
            ? [
                {
                  label: t('importProject'),
                  icon: <Upload />,
                  disabled: isBusy,
                  onSelect: openPicker,
                },
              ]
            : []),
          {
            label: t('exportProject'),
            icon: isBusy ? <LoaderCircle className="animate-spin" /> : <Download />,
            disabled: isBusy,
            onSelect: exportFromMenu,
          },
        ]}
        note={pick(
          'Full JSON (matches + events + tags). Videos re-linked later by name + size.',
          'JSON كامل (مباريات + أحداث + تاج). الفيديو يُربط لاحقاً بنفس الاسم والحجم.',
        )}
      />
      {input}
      <Dialog
        open={isChoosing}
        onClose={() => setIsChoosing(false)}
        title={pick('Choose a project to export', 'اختر مشروعاً للتصدير')}
        description={pick(
          'Exports a full JSON with all matches and events (video files not included).',
          'يُصدَّر ملف JSON كامل يشمل كل المباريات والأحداث (بدون ملفات الفيديو).',
        )}
        footer={
          <Button variant="ghost" onClick={() => setIsChoosing(false)}>
            {pick('Cancel', 'إلغاء')}
          </Button>
        }
      >
        <ul className="flex flex-col gap-1.5">
          {projects.map(({ id, name, description }) => (
            <li key={id}>
              <button
                type="button"
                disabled={isBusy}
                onClick={() => {
                  // Closes first and does not wait for the export. Progress shows in the menu's
                  // button, which the busy flag controls.
                  setIsChoosing(false);
                  void exportOne(id);
                }}
                className="w-full rounded-md border px-3 py-2 text-start transition-colors hover:border-muted-foreground/45 hover:bg-foreground/4 disabled:opacity-45"
              >
                <Name className="font-medium">{name}</Name>
                {description && <Name className="text-muted-foreground text-xs">{description}</Name>}
              </button>
            </li>
          ))}
        </ul>
      </Dialog>
    </>
  );
}
