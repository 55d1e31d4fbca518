import type { Translated } from './world/types'

/** Translations of the server's texts, by their English version, for texts that only exist in English and Chinese. */
export const SERVER_TEXTS: Record<string, Record<Translated, string>> = {
  // Refusals
  'A name has 1 to 15 characters.': {
    es: 'El nombre debe tener entre 1 y 15 caracteres.',
    ja: '名前は1〜15文字で入力してください。',
    ko: '이름은 1~15자여야 해요.',
  },
  'Another account uses it already.': {
    es: 'Ya lo usa otra cuenta.',
    ja: '別のアカウントで使われています。',
    ko: '다른 계정에서 이미 쓰고 있어요.',
  },
  'At most 10 characters.': {
    es: 'Como máximo 10 caracteres.',
    ja: '10文字以内で入力してください。',
    ko: '10자 이하로 입력해 주세요.',
  },
  'Bad request.': {
    es: 'Solicitud no válida.',
    ja: 'リクエストが正しくありません。',
    ko: '잘못된 요청이에요.',
  },
  'Busy.': { es: 'Ahora mismo no es posible.', ja: '混み合っています。', ko: '지금은 바빠요.' },
  'Check the e-mail address.': {
    es: 'Revisa la dirección de correo.',
    ja: 'メールアドレスを確認してください。',
    ko: '이메일 주소를 확인해 주세요.',
  },
  'Check the phone number.': {
    es: 'Revisa el número de móvil.',
    ja: '電話番号を確認してください。',
    ko: '전화번호를 확인해 주세요.',
  },
  'No withdrawals are left today.': {
    es: 'Hoy no te quedan retiradas.',
    ja: '今日の出金回数を使い切りました。',
    ko: '오늘은 더 출금할 수 없어요.',
  },
  'Not enough diamonds.': {
    es: 'No tienes suficientes diamantes.',
    ja: 'ダイヤが足りません。',
    ko: '다이아가 부족해요.',
  },
  'Not enough ingots.': {
    es: 'No tienes suficientes lingotes.',
    ja: '金塊が足りません。',
    ko: '금괴가 부족해요.',
  },
  'Please sign in again.': {
    es: 'Vuelve a iniciar sesión.',
    ja: 'もう一度ログインしてください。',
    ko: '다시 로그인해 주세요.',
  },
  'Published outfits stay.': {
    es: 'Los conjuntos publicados no se pueden eliminar.',
    ja: '公開した衣装は削除できません。',
    ko: '공개한 의상은 삭제할 수 없어요.',
  },
  'Refused on demand.': {
    es: 'Rechazado a petición.',
    ja: '指示により拒否しました。',
    ko: '요청에 따라 거절했어요.',
  },
  'Sign-in could not be verified.': {
    es: 'No se ha podido verificar el inicio de sesión.',
    ja: 'ログインを確認できませんでした。',
    ko: '로그인을 확인하지 못했어요.',
  },
  'Something went wrong.': { es: 'Algo ha salido mal.', ja: '問題が発生しました。', ko: '문제가 생겼어요.' },
  'The Tolvi is offline.': {
    es: 'El Tolvi está sin conexión.',
    ja: 'Tolviがオフラインです。',
    ko: 'Tolvi가 오프라인이에요.',
  },
  'The last code is still valid.': {
    es: 'El último código sigue siendo válido.',
    ja: '前のコードがまだ有効です。',
    ko: '이전 코드가 아직 유효해요.',
  },
  'The price has changed. Please look again before paying.': {
    es: 'El precio ha cambiado. Revísalo antes de pagar.',
    ja: '価格が変わりました。お支払いの前に確認してください。',
    ko: '가격이 바뀌었어요. 결제 전에 다시 확인해 주세요.',
  },
  'The price has changed. Please look again.': {
    es: 'El precio ha cambiado. Revísalo de nuevo.',
    ja: '価格が変わりました。もう一度確認してください。',
    ko: '가격이 바뀌었어요. 다시 확인해 주세요.',
  },
  'The request is not complete.': {
    es: 'Faltan datos en la solicitud.',
    ja: '情報が足りません。',
    ko: '요청에 빠진 정보가 있어요.',
  },
  'There is no such withdrawal.': {
    es: 'Esta retirada no existe.',
    ja: 'この出金は見つかりません。',
    ko: '없는 출금 기록이에요.',
  },
  'This can’t be saved.': {
    es: 'Esto no se puede guardar.',
    ja: 'この内容は保存できません。',
    ko: '이 내용은 저장할 수 없어요.',
  },
  'This card was used already.': {
    es: 'Esta tarjeta ya se ha usado.',
    ja: 'このカードは使用済みです。',
    ko: '이미 사용한 카드예요.',
  },
  'This character has no drama yet.': {
    es: 'Este personaje aún no tiene minidramas.',
    ja: 'このキャラクターのショートドラマはまだありません。',
    ko: '이 캐릭터의 숏드라마가 아직 없어요.',
  },
  'This character isn’t here any more.': {
    es: 'Este personaje ya no está aquí.',
    ja: 'このキャラクターはもういません。',
    ko: '이 캐릭터는 이제 없어요.',
  },
  'This code is not right or no longer valid.': {
    es: 'El código no es correcto o ha caducado.',
    ja: 'コードが違うか、期限が切れています。',
    ko: '코드가 틀렸거나 만료되었어요.',
  },
  'This invite code does not exist.': {
    es: 'Este código de invitación no existe.',
    ja: 'この招待コードはありません。',
    ko: '없는 초대 코드예요.',
  },
  'This moment isn’t here any more.': {
    es: 'Este momento ya no está aquí.',
    ja: 'このモーメントはもうありません。',
    ko: '이 모먼트는 이제 없어요.',
  },
  'This outfit isn’t here any more.': {
    es: 'Este conjunto ya no está aquí.',
    ja: 'この衣装はもうありません。',
    ko: '이 의상은 이제 없어요.',
  },
  'This is your own code. Send it to a friend.': {
    es: 'Este código es tuyo. Envíaselo a alguien.',
    ja: 'これは自分のコードです。友だちに送ってください。',
    ko: '내 초대 코드예요. 친구에게 보내 주세요.',
  },
  'Too many tries. Ask for a new code.': {
    es: 'Demasiados intentos. Pide otro código.',
    ja: '試行回数が多すぎます。新しいコードを取得してください。',
    ko: '시도가 너무 많아요. 새 코드를 받아 주세요.',
  },
  'Unlock this character first.': {
    es: 'Desbloquea primero este personaje.',
    ja: '先にこのキャラクターを解放してください。',
    ko: '먼저 이 캐릭터를 잠금 해제해 주세요.',
  },
  'You have an inviter already.': {
    es: 'Ya te ha invitado alguien.',
    ja: 'すでに招待を受けています。',
    ko: '이미 초대를 받았어요.',
  },
  'Your time with this character has ended.': {
    es: 'Tu tiempo con este personaje ha terminado.',
    ja: 'このキャラクターとの期間が終わりました。',
    ko: '이 캐릭터와의 기간이 끝났어요.',
  },

  // Entries of the diamond and ingot histories
  'A drawing': { es: 'Una ilustración', ja: 'イラスト', ko: '일러스트' },
  'A drawing that failed': { es: 'Ilustración fallida', ja: '失敗したイラスト', ko: '실패한 일러스트' },
  'A friend has come': { es: 'Ha llegado una amistad', ja: '友だちの招待', ko: '친구 초대' },
  'A moment': { es: 'Un momento', ja: 'モーメント', ko: '모먼트' },
  'A moment, made anew': { es: 'Un momento rehecho', ja: 'モーメントの作り直し', ko: '모먼트 다시 만들기' },
  'Cash withdrawal': { es: 'Retirada', ja: '出金', ko: '출금' },
  'Invited by a friend': { es: 'Invitación aceptada', ja: '友だちからの招待', ko: '친구의 초대' },
  'Refund for a moment': { es: 'Reembolso de un momento', ja: 'モーメントの返金', ko: '모먼트 환불' },

  // Reasons to delete an account
  'I don’t use it any more': { es: 'Ya no la uso', ja: 'もう使っていない', ko: '더 이상 쓰지 않아요' },
  'I have another account': { es: 'Tengo otra cuenta', ja: '別のアカウントがある', ko: '다른 계정이 있어요' },
  'Something else': { es: 'Otro motivo', ja: 'その他', ko: '기타' },
}
