import { type Country, money } from './country.ts';

/** Bars in Singapore read English as well as Chinese, which is no other country's first language. */
export const singapore: Country = {
  name: '新加坡',
  city: '新加坡',
  depotStreet: '仓库路48号',
  languages: ['zh-CN'],
  timeZoneId: 'Asia/Singapore',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+65', digits: 8 },
  currency: money('$n', 'S$', [',', '.']),
  priceLevel: 0.15,
  shops: [
    ['河畔酒吧', '码头路12号'],
    ['老街咖啡店', '茉莉巷7号'],
    ['大榕树宴会厅', '市场广场3号'],
    ['夜灯小馆', '海滨路21号'],
    ['和平杂货店', '椰林路5号'],
  ],
  owner: ['美玲', '陈'],
  salesRepresentative: '林志豪',
  driver: '黄国强',
};
