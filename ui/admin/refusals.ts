import { pickNow } from '../core/texts/lang';

/** What the backend's functions refuse, by the code in the error's hint. The message says the same in English. */
export const REFUSALS_IN_ARABIC: Readonly<Record<string, string>> = {
  staff_only: 'هذا متاح لطاقم المنصة فقط',
  full_admin_only: 'هذا متاح للأدمن الكامل فقط',
  account_gone: 'لم يعد هذا الحساب موجوداً',
  own_account: 'لا يمكنك تنفيذ هذا على حسابك نفسه',
  owner_protected: 'حساب المالك محمي',
  still_staff: 'أزل صلاحية الأدمن أولاً',
  still_suspended: 'أعد تفعيل هذا الحساب أولاً',
  own_role: 'لا يمكنك إزالة صلاحية الأدمن عن نفسك',
  owner_role: 'لا يمكن إلغاء حساب الأدمن الأساسي',
  own_level: 'لا يمكنك تغيير مستوى صلاحيتك بنفسك',
  owner_level: 'لا يمكن خفض مستوى الأدمن الأساسي',
  not_staff: 'هذا الحساب ليس من الطاقم',
  reason_too_long: 'السبب طويل جداً',
  password_too_short: 'يجب ألا تقل كلمة المرور عن 8 أحرف',
  password_too_long: 'كلمة المرور طويلة جداً',
  invalid_email: 'بريد غير صالح',
  name_too_long: 'الاسم الظاهر طويل جداً',
  email_taken: 'هذا البريد مسجّل مسبقاً',
  project_moved: 'لم يعد هذا المشروع في الحساب',
  project_gone: 'لم يعد هذا المشروع موجوداً',
  same_account: 'المشروع موجود في هذا الحساب بالفعل',
  no_backup:
    'الملف ليس نسخة احتياطية لمشروع Brellik. اختر ملفاً حفظه «تصدير» هنا. أما ملف المشروع لدى العميل فيستورده العميل بنفسه: المشاريع ← ملف.',
  already_stored: 'سجلات هذه النسخة الاحتياطية مخزّنة بالفعل',
  bad_values: 'تحتوي هذه النسخة الاحتياطية على قيم لا يمكن تخزينها',
  version_gone: 'لم تعد هذه النسخة محفوظة',
};

interface BackendError {
  message: string;
  code?: string;
  hint?: string | null;
}

/** The backend's error in the language of the interface. `message` takes the place of what it says in English. */
export function inInterfaceLanguage({ message, code = '', hint }: BackendError, english = message) {
  const arabic = hint && REFUSALS_IN_ARABIC[hint];
  return Object.assign(new Error(arabic ? pickNow(message, arabic) : english), {
    code: arabic ? hint : code,
  });
}
