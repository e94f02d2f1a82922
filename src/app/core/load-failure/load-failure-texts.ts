/**
 * The texts come with the code, since their files may be what did not load. By language, without its country; "failing"
 * is for a server that answers, though not with what was asked.
 */
export const loadFailureTexts = {
  en: {
    title: 'We cannot reach the server',
    text: 'Nothing is lost. Check your connection, then try again.',
    button: 'Try again',
    failing: {
      title: 'Something is wrong on our side',
      text: 'Nothing is lost. Try again in a moment.',
    },
  },
  cs: {
    title: 'Server neodpovídá',
    text: 'O nic jste nepřišli. Zkontrolujte připojení a zkuste to znovu.',
    button: 'Zkusit znovu',
    failing: {
      title: 'Chyba je na naší straně',
      text: 'O nic jste nepřišli. Zkuste to prosím za chvíli.',
    },
  },
  ar: {
    title: 'تعذّر الوصول إلى الخادم',
    text: 'لم تفقد شيئًا. تحقق من اتصالك ثم حاول مرة أخرى.',
    button: 'حاول مرة أخرى',
    failing: {
      title: 'حدث خطأ لدينا',
      text: 'لم تفقد شيئًا. حاول مرة أخرى بعد قليل.',
    },
  },
  vi: {
    title: 'Không kết nối được máy chủ',
    text: 'Không mất dữ liệu nào cả. Hãy kiểm tra mạng rồi thử lại.',
    button: 'Thử lại',
    failing: {
      title: 'Hệ thống của chúng tôi đang trục trặc',
      text: 'Không mất dữ liệu nào cả. Vui lòng thử lại sau ít phút.',
    },
  },
  el: {
    title: 'Δεν υπάρχει επικοινωνία με τον διακομιστή',
    text: 'Δεν χάθηκε τίποτα. Ελέγξτε τη σύνδεσή σας στο ίντερνετ και δοκιμάστε ξανά.',
    button: 'Δοκιμάστε ξανά',
    failing: {
      title: 'Κάτι δεν πάει καλά από τη δική μας πλευρά',
      text: 'Δεν χάθηκε τίποτα. Δοκιμάστε ξανά σε λίγο.',
    },
  },
  it: {
    title: 'Non riusciamo a raggiungere il server',
    text: 'Non hai perso nulla. Controlla la connessione, poi riprova.',
    button: 'Riprova',
    failing: {
      title: 'C’è un problema da parte nostra',
      text: 'Non hai perso nulla. Riprova tra poco.',
    },
  },
  fr: {
    title: 'Le serveur ne répond pas',
    text: 'Rien n’est perdu. Vérifiez votre connexion, puis réessayez.',
    button: 'Réessayer',
    failing: {
      title: 'Il y a un problème de notre côté',
      text: 'Rien n’est perdu. Réessayez dans un instant.',
    },
  },
  pt: {
    title: 'Não conseguimos chegar ao servidor',
    text: 'Nada se perdeu. Verifique a ligação e tente de novo.',
    button: 'Tentar de novo',
    failing: {
      title: 'Há um problema do nosso lado',
      text: 'Nada se perdeu. Tente de novo daqui a pouco.',
    },
  },
  hu: {
    title: 'Nem érjük el a szervert',
    text: 'Semmi sem veszett el. Ellenőrizze az internetkapcsolatot, majd próbálja újra.',
    button: 'Újra',
    failing: {
      title: 'Nálunk van a hiba',
      text: 'Semmi sem veszett el. Próbálja újra egy kis idő múlva.',
    },
  },
  ms: {
    title: 'Pelayan tidak dapat dihubungi',
    text: 'Tiada apa-apa yang hilang. Semak sambungan internet, kemudian cuba lagi.',
    button: 'Cuba lagi',
    failing: {
      title: 'Ada masalah di pihak kami',
      text: 'Tiada apa-apa yang hilang. Cuba lagi sebentar nanti.',
    },
  },
  zh: {
    title: '无法连接服务器',
    text: '内容都还在。请检查网络，然后再试一次。',
    button: '再试一次',
    failing: {
      title: '我们的系统出了点问题',
      text: '内容都还在。请稍后再试。',
    },
  },
  km: {
    title: 'មិនអាចភ្ជាប់ទៅម៉ាស៊ីនមេបានទេ',
    text: 'គ្មានអ្វីបាត់បង់ទេ។ សូមពិនិត្យអ៊ីនធឺណិត រួចសាកម្តងទៀត។',
    button: 'សាកម្តងទៀត',
    failing: {
      title: 'មានបញ្ហាខាងយើង',
      text: 'គ្មានអ្វីបាត់បង់ទេ។ សូមសាកម្តងទៀតបន្តិចក្រោយ។',
    },
  },
  my: {
    title: 'ဆာဗာကို ချိတ်မရပါ',
    text: 'ဘာမှ မပျောက်ပါ။ အင်တာနက်လိုင်း စစ်ပြီး ထပ်စမ်းပါ။',
    button: 'ထပ်စမ်းမယ်',
    failing: {
      title: 'ကျွန်ုပ်တို့ဘက်မှာ ချို့ယွင်းနေပါတယ်',
      text: 'ဘာမှ မပျောက်ပါ။ ခဏနေ ထပ်စမ်းပါ။',
    },
  },
  rw: {
    title: 'Ntitwabashije kugera kuri seriveri',
    text: 'Nta cyatakaye. Reba niba interineti yawe ikora, hanyuma wongere ugerageze.',
    button: 'Ongera ugerageze',
    failing: {
      title: 'Ikibazo kiri ku ruhande rwacu',
      text: 'Nta cyatakaye. Ongera ugerageze mu kanya.',
    },
  },
};
