/*
 * Holds the words of the notice that `LoadFailure` shows, one record of short strings for each
 * written language. While developing, the component reads this object itself; in a build it parses
 * a copy out of the page, so the values have to stay plain data that survives JSON. It looks a
 * record up by the part of the language code before the first hyphen: 'pt-BR' finds `pt`. A code
 * that has no record here falls back to `en`, which therefore can't be taken out. Since the record
 * is keyed by `WrittenLanguage`, a language added there doesn't compile until it has its texts
 * here.
 */
import type { WrittenLanguage } from '#app/core/language/written-languages';

/**
 * All five are required, so a language can't go without one of them. `title` and `text` appear
 * together when the server is lost; otherwise `failing` stands alone as the heading, without
 * `text` below it. `button` is there in both cases, `offline` only where work can go on without a
 * connection. The template puts them in as text: markup would be seen as written, and nothing
 * fills in placeholders.
 */
type Texts = Record<'title' | 'text' | 'button' | 'offline' | 'failing', string>;

/**
 * The texts come with the code, since their files may be what did not load. By language, without its country; "failing"
 * is the title for a server that answers, though not with what was asked.
 */
export const loadFailureTexts: Record<WrittenLanguage, Texts> = {
  en: {
    title: 'We cannot reach the server',
    text: 'Nothing is lost. Check your connection, then try again.',
    button: 'Try again',
    offline: 'Work offline',
    failing: 'Something is wrong on our side',
  },
  cs: {
    title: 'Server neodpovídá',
    text: 'O nic jste nepřišli. Zkontrolujte připojení a zkuste to znovu.',
    button: 'Zkusit znovu',
    offline: 'Pracovat offline',
    failing: 'Chyba je na naší straně',
  },
  ar: {
    title: 'تعذّر الوصول إلى الخادم',
    text: 'لم تفقد شيئًا. تحقق من اتصالك ثم حاول مرة أخرى.',
    button: 'حاول مرة أخرى',
    offline: 'العمل دون اتصال',
    failing: 'حدث خطأ لدينا',
  },
  vi: {
    title: 'Không kết nối được máy chủ',
    text: 'Không mất dữ liệu nào cả. Hãy kiểm tra mạng rồi thử lại.',
    button: 'Thử lại',
    offline: 'Làm việc offline',
    failing: 'Hệ thống của chúng tôi đang trục trặc',
  },
  el: {
    title: 'Δεν υπάρχει επικοινωνία με τον διακομιστή',
    text: 'Δεν χάθηκε τίποτα. Ελέγξτε τη σύνδεσή σας στο ίντερνετ και δοκιμάστε ξανά.',
    button: 'Δοκιμάστε ξανά',
    offline: 'Συνέχεια offline',
    failing: 'Κάτι δεν πάει καλά από τη δική μας πλευρά',
  },
  it: {
    title: 'Non riusciamo a raggiungere il server',
    text: 'Non hai perso nulla. Controlla la connessione, poi riprova.',
    button: 'Riprova',
    offline: 'Lavora offline',
    failing: 'C’è un problema da parte nostra',
  },
  fr: {
    title: 'Le serveur ne répond pas',
    text: 'Rien n’est perdu. Vérifiez votre connexion, puis réessayez.',
    button: 'Réessayer',
    offline: 'Passer hors ligne',
    failing: 'Il y a un problème de notre côté',
  },
  pt: {
    title: 'Não conseguimos chegar ao servidor',
    text: 'Nada se perdeu. Verifique a ligação e tente de novo.',
    button: 'Tentar de novo',
    offline: 'Trabalhar offline',
    failing: 'Há um problema do nosso lado',
  },
  hu: {
    title: 'Nem érjük el a szervert',
    text: 'Semmi sem veszett el. Ellenőrizze az internetkapcsolatot, majd próbálja újra.',
    button: 'Újra',
    offline: 'Offline módra',
    failing: 'Nálunk van a hiba',
  },
  ms: {
    title: 'Pelayan tidak dapat dihubungi',
    text: 'Tiada apa-apa yang hilang. Semak sambungan internet, kemudian cuba lagi.',
    button: 'Cuba lagi',
    offline: 'Guna mod luar talian',
    failing: 'Ada masalah di pihak kami',
  },
  zh: {
    title: '无法连接服务器',
    text: '内容都还在。请检查网络，然后再试一次。',
    button: '再试一次',
    offline: '转为离线',
    failing: '我们的系统出了点问题',
  },
  km: {
    title: 'មិនអាចភ្ជាប់ទៅម៉ាស៊ីនមេបានទេ',
    text: 'គ្មានអ្វីបាត់បង់ទេ។ សូមពិនិត្យអ៊ីនធឺណិត រួចសាកម្តងទៀត។',
    button: 'សាកម្តងទៀត',
    offline: 'ប្រើដោយគ្មានអ៊ីនធឺណិត',
    failing: 'មានបញ្ហាខាងយើង',
  },
  my: {
    title: 'ဆာဗာကို ချိတ်မရပါ',
    text: 'ဘာမှ မပျောက်ပါ။ အင်တာနက်လိုင်း စစ်ပြီး ထပ်စမ်းပါ။',
    button: 'ထပ်စမ်းမယ်',
    offline: 'အော့ဖ်လိုင်း သုံးမယ်',
    failing: 'ကျွန်ုပ်တို့ဘက်မှာ ချို့ယွင်းနေပါတယ်',
  },
  rw: {
    title: 'Ntitwabashije kugera kuri seriveri',
    text: 'Nta cyatakaye. Reba niba interineti yawe ikora, hanyuma wongere ugerageze.',
    button: 'Ongera ugerageze',
    offline: 'Kora nta interineti',
    failing: 'Ikibazo kiri ku ruhande rwacu',
  },
};
