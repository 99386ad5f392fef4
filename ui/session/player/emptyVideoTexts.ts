/*
 * Chooses the title and text, in both languages, for a player that has no picture to show. The
 * first match wins: a status with texts of its own, then a known file that is missing, then the
 * invitation to pick a video. File names go through isolated in the Arabic titles, because a name
 * may run from left to right inside text that runs the other way.
 */
import { isolated } from '../../core/texts/direction';
import type { InBothLanguages } from '../../core/texts/lang';
import { isLiveName } from '../videos/matchVideos';
import type { MissingVideo } from '../videos/slotSource';
import type { SourceStatus } from '../videos/sourceStore';

interface EmptyVideo {
  /** On the analysis screen, where a video is wanted for drawing. */
  isAnalysis: boolean;
  /**
   * 'unplayable' and 'lost' decide the texts alone; with other values it depends on missing and
   * name.
   */
  status: SourceStatus;
  /**
   * Counts just together with a name: without one the general invitation shows.
   */
  missing: MissingVideo | null;
  /** The file of the active video. */
  name: string | null;
}

/**
 * Both parts are always present in both languages; the caller picks one.
 */
interface Texts {
  title: InBothLanguages;
  text: InBothLanguages;
}

/** What stands in place of the picture: what has happened, and what to do about it. */
export function emptyVideoTexts({ isAnalysis, status, missing, name }: EmptyVideo): Texts {
  // The status goes before the missing file: 'lost' together with 'moved' gives the texts of LOST.
  // Both constants stand further down, which works because they are read when the function is
  // called, after the module has loaded.
  if (status === 'unplayable') return UNPLAYABLE;
  if (status === 'lost') return LOST;
  if (name && missing) return missingTexts(name, missing);
  // isAnalysis changes the title alone; the text is the same on both screens.
  return {
    title: isAnalysis
      ? { en: 'Upload a video to draw on it', ar: 'ارفع فيديو للرسم عليه مباشرة' }
      : { en: 'Drop the match video here, then tag', ar: 'أفلت فيديو المباراة هنا، ثم ابدأ التاج' },
    text: {
      en: 'Pick a file or drag it here — then draw and export clips from Analysis.',
      ar: 'اختر ملفاً أو اسحبه هنا — ثم ارسم وأصدّر المقاطع من واجهة التحليل.',
    },
  };
}

/**
 * Names no file, so one constant serves every video.
 */
const UNPLAYABLE: Texts = {
  title: { en: 'This video cannot be played', ar: 'لا يمكن تشغيل هذا الفيديو' },
  text: {
    en: 'Convert it to MP4 with H.264 and choose it again.',
    ar: 'حوّله إلى MP4 بترميز H.264 ثم اختره من جديد.',
  },
};

/**
 * Shown whatever missing says, since the status is looked at first.
 */
const LOST: Texts = {
  title: { en: 'The video file can no longer be read', ar: 'لم يعد بالإمكان قراءة ملف الفيديو' },
  text: {
    en: 'Connect its disk again, or choose the file where it is now.',
    ar: 'أعد توصيل القرص، أو اختر الملف من مكانه الحالي.',
  },
};

/**
 * The caller has made sure that there is a name and a reason. All variants are built and one is
 * picked by key, so a new kind of MissingVideo needs an entry in both titles and texts.
 */
function missingTexts(name: string, missing: MissingVideo): Texts {
  const titles = {
    // The name that a recording gets by itself helps nobody to find it.
    unknown: isLiveName(name)
      ? { en: 'Choose the recording of this session', ar: 'اختر تسجيل هذه الجلسة' }
      : { en: `Choose ${name} on this computer`, ar: `اختر ${isolated(name)} على هذا الجهاز` },
    moved: { en: `“${name}” is no longer in its place`, ar: `«${isolated(name)}» لم يعد في مكانه` },
    replaced: {
      en: `Another video has taken the place of “${name}”`,
      ar: `حلّ فيديو آخر محل «${isolated(name)}»`,
    },
  };
  // None of these depends on the name; the title alone carries it.
  const texts = {
    unknown: {
      en: 'The video itself stays where you keep it. Its tags are all here.',
      ar: 'يبقى الفيديو نفسه حيث تحفظه. تاجاته كلها هنا.',
    },
    moved: {
      en: 'It was moved, renamed or deleted. Choose it where it is now: its tags are all here.',
      ar: 'نُقل أو تغيّر اسمه أو حُذف. اختره من مكانه الحالي: تاجاته كلها هنا.',
    },
    replaced: {
      en: 'Choose the right file, so that each tag shows its own moment.',
      ar: 'اختر الملف الصحيح ليعرض كل تاج لحظته.',
    },
  };
  // For 'moved' and “final.mp4” the title says that “final.mp4” is no longer in its place, and the
  // text asks for the place where it is now.
  return { title: titles[missing], text: texts[missing] };
}
