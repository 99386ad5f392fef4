/*
 * Holds the wording of the terms and of the privacy policy, each in English and Arabic, as plain
 * data that the legal page lays out. The last section of all four documents says how to ask
 * questions, and that sentence is chosen once, when the module loads. It follows the same flag
 * that decides whether the page draws contact icons in its footer, so the text does not point to
 * icons that are absent. Whoever edits one language has to edit the other: the types demand that
 * both exist, and a test compares their structure.
 */
import { HAS_SUPPORT_CONTACT } from '../../core/controls/SupportContactButtons';
import type { Language } from '../../core/data/records';

/**
 * The outer key of the texts and the prop of the legal page. A further kind makes the compiler ask
 * for a document in both languages, because the texts are a full record over this type. The
 * compiler does not ask for the rest: the route that passes the kind, the link in the footer of
 * the page, and the list of kinds that the test goes through are written out by hand and have to
 * be extended with it.
 */
export type LegalKind = 'terms' | 'privacy';

/**
 * One shape for both kinds and both languages, so the page needs no case for any of them. It holds
 * strings without markup: React prints them as they stand, so a tag or a link written into a text
 * would appear as characters. The type cannot tell whether the Arabic document has as many
 * sections or paragraphs as the English one; the test beside the page does that, and it does not
 * notice when the meaning of the two drifts apart.
 */
interface LegalDocument {
  /**
   * The main heading of the page, printed without a number, unlike the titles of the sections. The
   * test of the page looks for the exact words of the English and Arabic terms and of the Arabic
   * privacy policy, so a new wording has to be entered there too. The links in the footer do not
   * read this title but bring their own texts: the English ones are shorter, "Terms" and
   * "Privacy", and have to be changed separately.
   */
  title: string;
  /**
   * The number is part of the title, in both languages with the digits 0 to 9, since the test
   * reads it with parseInt; Arabic-Indic digits would give NaN. A section put in the middle
   * therefore means renumbering all that follow, twice. Each string of the body becomes a
   * paragraph of its own. The privacy policy has 3, 1, 4, 1, 1, 1, 1 and 1 of them in either
   * language; splitting one in English alone makes the two lists differ, and the test fails.
   */
  sections: readonly { title: string; body: readonly string[] }[];
}

/** Where the installation names no contact, there are no icons below the text. */
const waysToAsk = HAS_SUPPORT_CONTACT
  ? { en: 'use the support icons at the bottom of this page', ar: 'استخدم رموز الدعم أسفل هذه الصفحة' }
  : { en: 'ask whoever gave you your account', ar: 'تواصل مع من أنشأ لك الحساب' };

/** Drafts. What only the operator of an installation can say stands in [brackets]. */
export const LEGAL_TEXTS: Record<LegalKind, Record<Language, LegalDocument>> = {
  terms: {
    en: {
      title: 'Terms of Service',
      sections: [
        {
          title: '1. Acceptance',
          body: [
            'By using Brellik System you accept these terms. If you do not agree with them, please do not use it.',
          ],
        },
        {
          title: '2. The service',
          body: [
            'Brellik System is a platform for performance analysis and event tagging in football and handball. It offers tools for video, reports, statistics and analysis boards.',
          ],
        },
        {
          title: '3. Your account',
          body: [
            'Give accurate details when you sign up, and keep your password to yourself. You are responsible for everything that happens under your account.',
          ],
        },
        {
          title: '4. Acceptable use',
          body: [
            'Do not use the service for anything unlawful, and do not try to breach or disrupt it. Do not share your account with people who have no right to it, and do not resell the service without written permission.',
          ],
        },
        {
          title: '5. Your data',
          body: [
            'Your data and videos remain yours. They are processed only as far as the service needs it.',
          ],
        },
        {
          title: '6. Availability',
          body: [
            'Maintenance and interruptions can occur. We do not guarantee that the service is always available or free of errors.',
          ],
        },
        {
          title: '7. Termination',
          body: [
            'Accounts that violate these terms may be suspended or closed. You can have your own account closed at any time by contacting support.',
          ],
        },
        {
          title: '8. Limitation of liability',
          body: [
            'As far as the law permits, the operator is not liable for indirect damage or for lost data or profits that result from the use of the service.',
          ],
        },
        {
          title: '9. Governing law',
          body: [
            'These terms are governed by the law of [country or jurisdiction, to be settled by legal review].',
          ],
        },
        {
          title: '10. Contact',
          body: [`For questions about these terms, ${waysToAsk.en}.`],
        },
      ],
    },
    ar: {
      title: 'شروط الاستخدام',
      sections: [
        {
          title: '1. قبول الشروط',
          body: [
            'باستخدامك Brellik System فإنك توافق على هذه الشروط. إذا كنت لا توافق عليها فيُرجى عدم استخدامه.',
          ],
        },
        {
          title: '2. الخدمة',
          body: [
            'Brellik System منصة لتحليل الأداء وتسجيل الأحداث في كرة القدم وكرة اليد، وتوفّر أدوات للفيديو والتقارير والإحصائيات ولوحات التحليل.',
          ],
        },
        {
          title: '3. حسابك',
          body: [
            'أدخل بيانات صحيحة عند التسجيل، وحافظ على سرية كلمة المرور. أنت مسؤول عن كل ما يتم من خلال حسابك.',
          ],
        },
        {
          title: '4. الاستخدام المقبول',
          body: [
            'لا تستخدم الخدمة في أي غرض غير قانوني، ولا تحاول اختراقها أو تعطيلها. لا تشارك حسابك مع من لا يحق له استخدامه، ولا تُعِد بيع الخدمة دون إذن كتابي.',
          ],
        },
        {
          title: '5. بياناتك',
          body: ['بياناتك وفيديوهاتك ملك لك، ولا تُعالَج إلا بالقدر اللازم لتقديم الخدمة.'],
        },
        {
          title: '6. توفّر الخدمة',
          body: ['قد تحدث أعمال صيانة أو انقطاعات، ولا نضمن أن تكون الخدمة متاحة دائماً أو خالية من الأخطاء.'],
        },
        {
          title: '7. إنهاء الحساب',
          body: [
            'يجوز إيقاف الحسابات المخالفة لهذه الشروط أو إغلاقها. ويمكنك طلب إغلاق حسابك في أي وقت بالتواصل مع الدعم.',
          ],
        },
        {
          title: '8. حدود المسؤولية',
          body: [
            'في حدود ما يسمح به القانون، لا يتحمل المشغّل المسؤولية عن الأضرار غير المباشرة أو عن فقدان البيانات أو الأرباح الناتج عن استخدام الخدمة.',
          ],
        },
        {
          title: '9. القانون الحاكم',
          body: ['تخضع هذه الشروط لقانون [الدولة أو الجهة القضائية، تُحدَّد بعد المراجعة القانونية].'],
        },
        {
          title: '10. التواصل',
          body: [`للاستفسار عن هذه الشروط ${waysToAsk.ar}.`],
        },
      ],
    },
  },
  privacy: {
    en: {
      title: 'Privacy Policy',
      sections: [
        {
          title: '1. Data we collect',
          body: [
            'Account data: your name, your e-mail address and your password, which is stored only as a hash.',
            'Content: the teams, matches, players and events that you enter. Match videos stay on your device, except those that you upload for a cloud feature.',
            'Technical data: IP address, type of browser and information about your session.',
          ],
        },
        {
          title: '2. What we use it for',
          body: [
            'We use this data to provide the service, to manage accounts, to answer support requests, to protect against fraud and abuse, and to improve the service.',
          ],
        },
        {
          title: '3. Who else processes data',
          body: [
            'The backend, which stores the database and signs users in: [name and location of the provider].',
            'The host of the website: [name and location of the provider].',
            'The human verification at sign-in, where it is switched on: [name of the provider].',
            'The provider of the AI model: [name of the provider]. Only when you run an AI analysis, and only the facts that you select for it, are sent there.',
          ],
        },
        {
          title: '4. Players’ data',
          body: [
            'What you enter about players may concern minors. Obtaining the consent of their parents or of the club is up to you.',
          ],
        },
        {
          title: '5. How long we keep data',
          body: [
            'We keep your data while your account is active. After a request for deletion it is removed within a reasonable period, unless the law requires us to keep it.',
          ],
        },
        {
          title: '6. Your rights',
          body: [
            'You can ask to see your data, to have it corrected or deleted, and to receive a copy of it.',
          ],
        },
        {
          title: '7. Security',
          body: [
            'Data is encrypted on its way to the hosted service. Access depends on the role of the user, and the database itself checks for each row who may read or change it.',
          ],
        },
        {
          title: '8. Contact',
          body: [`For questions about your data, ${waysToAsk.en}.`],
        },
      ],
    },
    ar: {
      title: 'سياسة الخصوصية',
      sections: [
        {
          title: '1. البيانات التي نجمعها',
          body: [
            'بيانات الحساب: الاسم والبريد الإلكتروني وكلمة المرور التي لا تُخزَّن منها إلا بصمة رقمية (hash).',
            'المحتوى: الفرق والمباريات واللاعبون والأحداث التي تدخلها. تبقى فيديوهات المباريات على جهازك، ما عدا ما ترفعه لاستخدام ميزة سحابية.',
            'البيانات التقنية: عنوان IP ونوع المتصفح ومعلومات الجلسة.',
          ],
        },
        {
          title: '2. أغراض الاستخدام',
          body: [
            'نستخدم هذه البيانات لتقديم الخدمة وإدارة الحسابات والرد على طلبات الدعم والحماية من الاحتيال وإساءة الاستخدام وتحسين الخدمة.',
          ],
        },
        {
          title: '3. الجهات الأخرى التي تعالج البيانات',
          body: [
            'الخادم الذي يحفظ قاعدة البيانات ويتحقق من دخول المستخدمين: [اسم مقدّم الخدمة وموقعه].',
            'استضافة الموقع: [اسم مقدّم الخدمة وموقعه].',
            'التحقق البشري عند الدخول، إن كان مفعّلاً: [اسم مقدّم الخدمة].',
            'مقدّم نموذج الذكاء الاصطناعي: [اسم مقدّم الخدمة]. لا يُرسَل إليه شيء إلا عند تشغيل تحليل الذكاء الاصطناعي، ولا تُرسَل إلا الحقائق التي تختارها.',
          ],
        },
        {
          title: '4. بيانات اللاعبين',
          body: [
            'قد تخص البيانات التي تدخلها عن اللاعبين قاصرين. والحصول على موافقة أولياء الأمور أو النادي مسؤوليتك.',
          ],
        },
        {
          title: '5. مدة الاحتفاظ',
          body: [
            'نحتفظ ببياناتك ما دام حسابك نشطاً. وبعد طلب الحذف تُزال خلال مدة معقولة، ما لم يُلزمنا القانون بالاحتفاظ بها.',
          ],
        },
        {
          title: '6. حقوقك',
          body: ['يمكنك طلب الاطلاع على بياناتك أو تصحيحها أو حذفها أو الحصول على نسخة منها.'],
        },
        {
          title: '7. الأمان',
          body: [
            'تُشفَّر البيانات أثناء انتقالها إلى الخدمة المستضافة. ويعتمد الوصول على دور المستخدم، وتتحقق قاعدة البيانات نفسها لكل سجل ممن يحق له قراءته أو تعديله.',
          ],
        },
        {
          title: '8. التواصل',
          body: [`للاستفسار عن بياناتك ${waysToAsk.ar}.`],
        },
      ],
    },
  },
};
