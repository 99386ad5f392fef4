/*
 * Offers the tactical tools behind one toolbar button, with a popover that holds the tools, a
 * hint, settings and templates. The active tool lives in the drawing session; here only the last
 * choice and the open state are kept. Choosing a tool sets it in the session, remembers it and
 * shows its hint as a notice. The template list joins the built-in ones with the user's own, which
 * are read from and written to a store, and placing one closes the popover.
 */
import { Palette, X } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Name } from '../../core/controls/Name';
import { TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { BUILTIN_TACTICAL_TEMPLATES } from '../../drawing/tactical/builtInTemplates';
import {
  loadTacticalTemplates,
  saveTacticalTemplates,
  type TacticalTemplate,
} from '../../drawing/tactical/templates';
import { tacticalForm } from '../../drawing/tacticalKinds';
import { toolName } from '../../drawing/toolNames';
import { TACTICAL_TOOL_DEFS, type TacticalTool } from '../../drawing/tools/tacticalTools';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import { ToolStack } from './ToolStack';

const HINT_MS = 2600;
/**
 * The order of the keys in TACTICAL_TOOL_DEFS is the order of the buttons in the grid.
 */
const TOOLS = Object.keys(TACTICAL_TOOL_DEFS) as TacticalTool[];

const Heading = ({ children }: { children: ReactNode }) => (
  <h3 className="mb-1 font-semibold text-2xs text-muted-foreground">{children}</h3>
);

/** The tools of the tactics layer, and what can be placed again. */
export function TacticalPalette({ settings }: { settings: ReactNode }) {
  const { lang } = useLang();
  const pick = usePick();
  const { tool, setTool } = useDrawingSession();
  const [isOpen, setOpen] = useState(false);
  // Remembers what the main button picks when no tactical tool is active.
  const [last, setLast] = useState<TacticalTool>('tac-player');
  // Undefined as long as the session's tool is not a tactical one; this also decides whether the
  // button looks active and whether hint and settings appear.
  const current = TOOLS.find((known) => known === tool);
  // After tac-player and then select, current is undefined but shown is still tac-player, so one
  // press on the main button brings it back.
  const shown = current ?? last;
  const title = pick('Tactical', 'تكتيك');

  const hintOf = (one: TacticalTool) => pick(TACTICAL_TOOL_DEFS[one].hintEn, TACTICAL_TOOL_DEFS[one].hintAr);

  function choose(chosen: TacticalTool) {
    setTool(chosen);
    setLast(chosen);
    const { hintEn: en, hintAr: ar } = TACTICAL_TOOL_DEFS[chosen];
    // Each hint goes out under the same id, so that hints are treated as one notice and not as
    // many.
    showNotice({ kind: 'info', en, ar, id: 'tactical-hint', durationMs: HINT_MS });
  }

  // The popover stays open after a tool is chosen, as its hint and settings appear there. Tools
  // whose form is token get no settings.
  return (
    <ToolStack
      title={`${title} — ${toolName(shown, lang)}`}
      name={current ? toolName(current, lang) : title}
      active={Boolean(current)}
      onPick={() => choose(shown)}
      icon={
        <>
          <Palette className="size-5" strokeWidth={current ? 2.1 : 1.65} aria-hidden />
          {current && (
            <span
              aria-hidden
              className="absolute start-1 top-0.5 text-xs leading-4 unnamed:start-0 unnamed:top-0 unnamed:text-2xs"
            >
              {TACTICAL_TOOL_DEFS[current].glyph}
            </span>
          )}
        </>
      }
      popover={{
        title: pick('Tactical drawing tools', 'أدوات الرسم التكتيكي'),
        isOpen,
        onOpenChange: setOpen,
        content: (
          <>
            <Heading>{pick('Tactical elements', 'العناصر التكتيكية')}</Heading>
            <div className="grid grid-cols-3 gap-1">
              {TOOLS.map((one) => (
                <button
                  key={one}
                  type="button"
                  title={hintOf(one)}
                  aria-pressed={one === current}
                  onClick={() => choose(one)}
                  className={cx(
                    'rounded-md px-1 py-0.5 text-2xs text-muted-foreground leading-4 hover:bg-foreground/7 hover:text-foreground',
                    one === current && 'bg-primary/20 text-foreground',
                  )}
                >
                  <span aria-hidden className="block text-foreground text-lg leading-5">
                    {TACTICAL_TOOL_DEFS[one].glyph}
                  </span>
                  {toolName(one, lang)}
                </button>
              ))}
            </div>
            {current && <p className="mt-2 text-2xs text-muted-foreground leading-4">{hintOf(current)}</p>}
            {current && tacticalForm(current) !== 'token' && (
              <div className="mt-1.5 border-t pt-1.5 *:w-full">{settings}</div>
            )}
            <Templates onPlaced={() => setOpen(false)} />
          </>
        ),
      }}
    />
  );
}

/**
 * Keeps a copy of the user's templates in state, beside the stored ones. The two must change
 * together: saving reads the list again, while removing writes the shorter list first and then
 * takes it over.
 */
function Templates({ onPlaced }: { onPlaced: () => void }) {
  const { t } = useLang();
  const pick = usePick();
  const { applyTacticalTemplate, saveTacticalTemplate } = useDrawingSession();
  // Passed as a function, not called, so the stored templates are read for the first render only.
  const [own, setOwn] = useState(loadTacticalTemplates);
  const [name, setName] = useState('');

  function save() {
    // Used just for the name of a template saved without one. Built-in templates do not count:
    // with two of one's own the name becomes "Template 3", in the language now chosen. A name of
    // spaces alone is trimmed to nothing and gets this one too.
    const number = own.length + 1;
    // When the session reports that nothing was saved, the typed name stays in the field for
    // another try.
    if (!saveTacticalTemplate(name.trim() || pick(`Template ${number}`, `قالب ${number}`))) return;
    // The session builds the new template itself, so the list is read back and not extended here.
    setOwn(loadTacticalTemplates());
    setName('');
  }
  function remove(template: TacticalTemplate) {
    // Compares the objects themselves, which works because the rows are drawn from this same
    // array. Built-in templates have no delete button and never come here.
    const others = own.filter((other) => other !== template);
    // The row disappears only once the shorter list was stored; on failure the list on screen
    // still matches the stored one.
    if (saveTacticalTemplates(others)) setOwn(others);
  }

  // Own templates follow the built-in ones. Enter in the name field saves too, except while an
  // input method is still composing, when that key only confirms the text.
  return (
    <section className="mt-2 border-t pt-2">
      <Heading>{pick('Templates', 'قوالب جاهزة')}</Heading>
      <ul className="-mx-1.5 max-h-40 overflow-y-auto">
        {[...BUILTIN_TACTICAL_TEMPLATES, ...own].map((template) => (
          <li key={template.id} className="flex items-center rounded-md hover:bg-foreground/7">
            <button
              type="button"
              onClick={() => {
                applyTacticalTemplate(template);
                onPlaced();
              }}
              className="min-w-0 flex-1 rounded-md px-1.5 py-1 text-xs"
            >
              <Name>{pick(template.name, template.nameAr ?? template.name)}</Name>
            </button>
            {!template.builtIn && (
              <button
                type="button"
                title={pick('Delete template', 'حذف القالب')}
                aria-label={`${pick('Delete template', 'حذف القالب')}: ${template.name}`}
                onClick={() => remove(template)}
                className="grid size-6 shrink-0 place-items-center rounded-md text-muted-foreground hover:text-danger-text"
              >
                <X className="size-3.5" aria-hidden />
              </button>
            )}
          </li>
        ))}
      </ul>
      <div className="mt-2 flex gap-2">
        <TextInput
          dir="auto"
          value={name}
          onChange={(event) => setName(event.target.value)}
          onKeyDown={(event) => event.key === 'Enter' && !event.nativeEvent.isComposing && save()}
          placeholder={pick('Template name', 'اسم القالب')}
          aria-label={pick('Template name', 'اسم القالب')}
        />
        <Button
          onClick={save}
          title={pick('Save current tactical elements as a template', 'حفظ العناصر التكتيكية الحالية كقالب')}
        >
          {t('save')}
        </Button>
      </div>
    </section>
  );
}
