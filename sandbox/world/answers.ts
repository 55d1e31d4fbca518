/*
 * Holds short replies that a user can pick, written in five languages and grouped by the intent of
 * the role's line. `answers` parses the rows once, when the module loads, so the exported tables
 * contain finished `Texts` objects. One table is for lines that ask something and the other for
 * lines that don't; `how`, `story` and `insult` are in both, with different replies. Several
 * intents point to the same shared array, so changing such an array in place would change it for
 * all of them. The helper and the shared sets are constants and must stay above the tables that
 * use them.
 */
import type { Intent, Texts } from './types'

/** One answer a row: English, Chinese, Spanish, Japanese, Korean. */
const answers = (...rows: string[]): Texts[] =>
  rows.map(row => {
    // The position alone decides the language, so the order en, zh, es, ja, ko must be kept in
    // every row. 'Blue. | 蓝色。 | Azul. | 青。 | 파란색.' gives en “Blue.” and es “Azul.”. The separator
    // includes both spaces: if one is missing, two languages merge into one text and the later
    // ones move up a place. Missing English or Chinese becomes an empty string, while the other
    // three become undefined. A sixth part would be dropped without an error.
    const [en = '', zh = '', es, ja, ko] = row.split(' | ')
    return { en, zh, es, ja, ko }
  })

/**
 * Shared by `story`, `joke` and `game` in `ANSWERS`, so a reply has to suit all three. `ASKED` has
 * its own set for `story`, which repeats the first row as separate text; a change of wording here
 * doesn't reach it.
 */
const MORE_FUN = answers(
  'Haha, another one! | 哈哈，再讲一个！ | ¡Jaja, otro! | あはは、もう一つ！ | 하하, 하나 더!',
  'Let’s play a game. | 我们玩个游戏吧。 | Juguemos a algo. | ゲームしようよ。 | 우리 게임하자.',
  'You are funny. | 你真可爱。 | Qué gracia tienes. | 面白いね。 | 너 정말 재밌다.',
)
/**
 * Shared by `tired`, `bye` and `sleep`. The rows cover ending the talk, drawing it out and being
 * unable to sleep, so none of them may assume that the user is really leaving.
 */
const GOOD_NIGHT = answers(
  'Good night. | 晚安。 | Buenas noches. | おやすみ。 | 잘 자.',
  'One more story? | 再讲一个故事？ | ¿Un cuento más? | もう一つだけ、お話して？ | 이야기 하나만 더?',
  'I can’t sleep. | 我睡不着。 | No puedo dormir. | 眠れないんだ。 | 잠이 안 와.',
)
/**
 * Shared by `like`, `ever` and `habit`. The replies name no subject, because the same words must
 * fit a question about a taste, an experience or a habit. A more specific reply needs a set of its
 * own for that intent.
 */
const ASKED_BACK = answers(
  'Me too. | 我也是。 | Yo también. | 私も。 | 나도.',
  'Not really. | 我倒没有。 | La verdad es que no. | そうでもないかな。 | 난 별로.',
  'Tell me more about you. | 多说说你自己吧。 | Cuéntame más de ti. | もっとあなたのことを教えて。 | 네 얘기 더 해 줘.',
)
/**
 * Shared by `memory`, `pardon` and `no`, and used for asking lines only. The replies agree, drop
 * the matter or say something again, so they also work when it is unclear what was said before.
 */
const ONCE_MORE = answers(
  'Of course. | 当然可以。 | Claro. | もちろん。 | 물론이지.',
  'Never mind. | 没事，算了。 | No importa. | 気にしないで。 | 아니야, 괜찮아.',
  'I said that I like you. | 我说我喜欢你。 | He dicho que me caes bien. | 好きだよって言ったの。 | 네가 좋다고 했어.',
)
/**
 * Shared by `praise`, `flirt` and `trouble`. It accepts, declines or thanks without saying what is
 * offered, so a line of the role with one of these intents should read well before a plain yes or
 * no.
 */
const OFFERED = answers(
  'Yes, please. | 好呀，谢谢。 | Sí, por favor. | うん、お願い。 | 응, 부탁해.',
  'Not right now. | 现在先不用。 | Ahora no. | 今はいいかな。 | 지금은 괜찮아.',
  'You are sweet. | 你真温柔。 | Qué dulce eres. | 優しいね。 | 다정하네.',
)

/** Suggested answers to a question of the role, by the intent of its line. */
export const ASKED: Partial<Record<Intent, Texts[]>> = {
  how: answers(
    'Good, thank you. | 挺好的，谢谢。 | Bien, gracias. | 元気だよ、ありがとう。 | 잘 지냈어, 고마워.',
    'It was a long day. | 今天好长啊。 | Ha sido un día largo. | 長い一日だったよ。 | 긴 하루였어.',
    'Better, now. | 现在好多了。 | Ahora, mejor. | 今はよくなった。 | 이제 좀 나아졌어.',
  ),
  praise: OFFERED,
  insult: answers(
    'Yes. It was a bad day. | 嗯，今天糟糕透了。 | Sí. Ha sido un mal día. | うん、ひどい一日だった。 | 응, 힘든 하루였어.',
    'I am sorry. | 对不起。 | Lo siento. | ごめんね。 | 미안해.',
    'I didn’t mean it. | 我不是那个意思。 | No lo decía en serio. | 本気じゃなかったんだ。 | 진심이 아니었어.',
  ),
  angry: answers(
    'I just walked away. | 我扭头就走了。 | Me fui sin más. | 黙ってその場を離れた。 | 그냥 자리를 떴어.',
    'I told them what I think. | 我把话都说了。 | Les dije lo que pienso. | 思ったことを全部言った。 | 하고 싶은 말을 다 했어.',
    'I am still angry. | 我还在生气。 | Todavía me da rabia. | まだ怒ってる。 | 아직도 화가 나.',
  ),
  story: answers(
    'It is! | 真的！ | ¡Es verdad! | ほんとだ！ | 진짜네!',
    'Tell me more. | 再多讲一点。 | Cuéntame más. | もっと聞かせて。 | 더 얘기해 줘.',
    'Haha, another one! | 哈哈，再讲一个！ | ¡Jaja, otro! | あはは、もう一つ！ | 하하, 하나 더!',
  ),
  hobby: answers(
    'Music. | 听音乐。 | La música. | 音楽かな。 | 음악.',
    'A good book. | 看一本好书。 | Un buen libro. | いい本があれば。 | 좋은 책 한 권.',
    'Cooking. | 做饭。 | Cocinar. | 料理。 | 요리.',
  ),
  pastime: answers(
    'Blue. | 蓝色。 | Azul. | 青。 | 파란색.',
    'Yellow, like the sun. | 黄色，像太阳。 | Amarillo, como el sol. | 黄色。お日さまみたいな。 | 노란색, 해처럼.',
    'All of them. | 什么颜色都有。 | Todos. | 全部の色。 | 전부 다.',
  ),
  question: answers(
    'I don’t know yet. | 我还不知道。 | Todavía no lo sé. | まだわからない。 | 아직 모르겠어.',
    'I think I know already. | 我好像已经有答案了。 | Creo que ya lo sé. | もうわかってる気がする。 | 이미 알 것 같아.',
    'I want to hear yours. | 我想先听你的。 | Quiero oír la tuya. | あなたの答えが聞きたい。 | 네 생각을 듣고 싶어.',
  ),
  memory: ONCE_MORE,
  pardon: ONCE_MORE,
  no: ONCE_MORE,
  like: ASKED_BACK,
  ever: ASKED_BACK,
  habit: ASKED_BACK,
  have: answers(
    'A cat. | 我有一只猫。 | Un gato. | 猫がいるよ。 | 고양이 한 마리.',
    'My family. | 我有家人。 | A mi familia. | 家族がいる。 | 우리 가족.',
    'Not much, but enough. | 不多，但够了。 | No mucho, pero me basta. | 多くはないけど、足りてる。 | 많진 않지만 충분해.',
  ),
  favourite: answers(
    'I can’t choose, either. | 我也选不出来。 | Yo tampoco sé elegir. | 私も選べない。 | 나도 못 고르겠어.',
    'Guess! | 你猜！ | ¡Adivina! | 当ててみて！ | 맞혀 봐!',
    'The one from my childhood. | 小时候的那个。 | El de mi infancia. | 子どものころのあれ。 | 어릴 때 그거.',
  ),
  guess: answers(
    'I think so, too. | 我也觉得是。 | Yo también lo creo. | 私もそう思う。 | 나도 그렇게 생각해.',
    'I am not so sure. | 我不太确定。 | No lo tengo tan claro. | どうかな、自信ない。 | 잘 모르겠어.',
    'I hope so. | 希望是吧。 | Eso espero. | そうだといいな。 | 그랬으면 좋겠다.',
  ),
  answer: answers(
    'Not much else. | 没什么别的了。 | Poco más. | それくらいかな。 | 별거 없었어.',
    'A lot of work. | 一大堆工作。 | Mucho trabajo. | 仕事がたくさん。 | 일이 많았어.',
    'Something nice, too. | 也有件好事。 | También algo bonito. | いいこともあったよ。 | 좋은 일도 있었어.',
  ),
  photo: answers(
    'Yes, it was. | 对呀。 | Sí, eso es. | うん、そうだよ。 | 응, 맞아.',
    'It is close to my home. | 就在我家附近。 | Es cerca de mi casa. | うちの近くだよ。 | 우리 집 근처야.',
    'I will show you more. | 我再给你看几张。 | Te enseñaré más. | もっと見せるね。 | 더 보여 줄게.',
  ),
  you: answers(
    'That I like it here. | 写我喜欢这里。 | Que me gusta estar aquí. | ここが好き、って。 | 여기가 좋다고.',
    'I have to think. | 让我想想。 | Tengo que pensarlo. | 考えさせて。 | 생각 좀 해 볼게.',
    'That is a secret. | 这是秘密。 | Es un secreto. | それは秘密。 | 비밀이야.',
  ),
  flirt: OFFERED,
  trouble: OFFERED,
  silence: answers(
    'I was thinking. | 我在想事情。 | Estaba pensando. | 考えごとしてた。 | 생각하고 있었어.',
    'I don’t know what to say. | 我不知道说什么。 | No sé qué decir. | 何て言えばいいかわからない。 | 무슨 말을 할지 모르겠어.',
    'Just listening. | 就是听着。 | Solo escucho. | 聞いてるだけ。 | 그냥 듣고 있어.',
  ),
  any: answers(
    'That was all. | 就这些了。 | Eso fue todo. | それでおしまい。 | 그게 다야.',
    'Then I went home. | 然后我就回家了。 | Luego me fui a casa. | それから家に帰った。 | 그러고 집에 갔어.',
    'Guess! | 你猜！ | ¡Adivina! | 当ててみて！ | 맞혀 봐!',
  ),
}

/** Suggested answers to other lines. */
export const ANSWERS: Partial<Record<Intent, Texts[]>> = {
  hello: answers(
    'How are you? | 你好吗？ | ¿Cómo estás? | 元気？ | 잘 지냈어?',
    'What are you doing? | 你在做什么？ | ¿Qué haces? | 何してるの？ | 뭐 하고 있어?',
    'Tell me a story. | 讲个故事吧。 | Cuéntame un cuento. | お話を聞かせて。 | 이야기 하나 해 줘.',
  ),
  who: answers(
    'Nice to meet you. | 认识你真好。 | Mucho gusto. | 会えてうれしい。 | 만나서 반가워.',
    'Are you real? | 你是真的吗？ | ¿Eres real? | 本物なの？ | 너 진짜야?',
    'What are you doing? | 你在做什么？ | ¿Qué haces? | 何してるの？ | 뭐 하고 있어?',
  ),
  how: answers(
    'I had a good day. | 今天过得不错。 | He tenido un buen día. | 今日はいい日だったよ。 | 오늘 좋은 하루였어.',
    'It was a long day. | 今天好长啊。 | Ha sido un día largo. | 長い一日だったよ。 | 긴 하루였어.',
    'Tell me something first. | 你先给我讲点什么吧。 | Cuéntame algo tú primero. | 先に何か話して。 | 네가 먼저 얘기해 줘.',
  ),
  sad: answers(
    'Thank you for listening. | 谢谢你听我说。 | Gracias por escucharme. | 聞いてくれてありがとう。 | 들어 줘서 고마워.',
    'I feel lonely. | 我觉得很孤单。 | Siento mucha soledad. | さみしいんだ。 | 외로워.',
    'Make me laugh. | 逗我笑一笑吧。 | Hazme reír. | 笑わせて。 | 웃게 해 줘.',
  ),
  danger: answers(
    'I will call somebody. | 我会给人打电话的。 | Voy a llamar a alguien. | 誰かに電話する。 | 누군가에게 전화할게.',
    'Stay with me a little. | 陪我一会儿。 | Quédate un poco conmigo. | 少しそばにいて。 | 잠깐 곁에 있어 줘.',
    'Thank you for listening. | 谢谢你听我说。 | Gracias por escucharme. | 聞いてくれてありがとう。 | 들어 줘서 고마워.',
  ),
  tired: GOOD_NIGHT,
  bye: GOOD_NIGHT,
  sleep: GOOD_NIGHT,
  courage: answers(
    'Thank you! | 谢谢你！ | ¡Gracias! | ありがとう！ | 고마워!',
    'I am still nervous. | 我还是很紧张。 | Sigo con nervios. | まだ緊張してる。 | 아직도 떨려.',
    'You are sweet. | 你真温柔。 | Qué dulce eres. | 優しいね。 | 다정하네.',
  ),
  story: MORE_FUN,
  joke: MORE_FUN,
  game: MORE_FUN,
  insult: answers(
    'I am sorry. | 对不起。 | Lo siento. | ごめんね。 | 미안해.',
    'It was a bad day. | 今天糟糕透了。 | Ha sido un mal día. | ひどい一日だったんだ。 | 힘든 하루였어.',
    'I like you, really. | 其实我喜欢你。 | En realidad me caes bien. | 本当は好きだよ。 | 사실은 네가 좋아.',
  ),
  poem: answers(
    'That was beautiful. | 真好听。 | Qué bonito. | きれいな詩だね。 | 정말 예쁘다.',
    'Another one, please. | 再来一首吧。 | Otro, por favor. | もう一つお願い。 | 하나 더 부탁해.',
    'Did you write it? | 是你写的吗？ | ¿Lo has escrito tú? | あなたが書いたの？ | 네가 쓴 거야?',
  ),
  hug: answers(
    '(stays like this for a while) | （就这样待了一会儿） | (se queda así un rato) | （しばらくそのままでいる） | (잠시 그대로 있는다)',
    'Thank you. I needed that. | 谢谢，我正需要这个。 | Gracias. Me hacía falta. | ありがとう。これがほしかった。 | 고마워. 이게 필요했어.',
    'You are warm. | 你好暖和。 | Qué calentito. | あったかいね。 | 따뜻하다.',
  ),
  given: answers(
    'You are welcome. | 不客气。 | De nada. | どういたしまして。 | 천만에.',
    'Do you like it? | 你喜欢吗？ | ¿Te gusta? | 気に入った？ | 마음에 들어?',
    'I made it myself. | 是我自己做的。 | Lo he hecho yo. | 自分で作ったんだ。 | 내가 직접 만들었어.',
  ),
  senses: answers(
    'Then I will show you a photo. | 那我给你看张照片。 | Entonces te enseño una foto. | じゃあ写真を見せるね。 | 그럼 사진 보여 줄게.',
    'What do you imagine? | 你想象的是什么样？ | ¿Qué te imaginas? | どんな姿を想像してる？ | 어떤 모습을 상상해?',
    'I like that. | 这样挺好。 | Me gusta eso. | それ、いいね。 | 그거 좋네.',
  ),
}

/**
 * These belong to no intent, so they mention nothing specific and can follow a line on any
 * subject. Both tables are partial and a lookup in them can give undefined: `hobby`, for example,
 * has replies in `ASKED` but none in `ANSWERS`. Keep new rows just as general.
 */
export const DEFAULT_ANSWERS = answers(
  'Tell me more about that. | 再多说一点吧。 | Cuéntame más de eso. | もっと聞かせて。 | 그 얘기 더 해 줘.',
  'And what would you do? | 换作是你会怎么做？ | ¿Y tú qué harías? | あなたならどうする？ | 너라면 어떻게 할래?',
  'That made me smile. | 听你这么说，我笑了。 | Eso me ha hecho sonreír. | 思わず笑っちゃった。 | 덕분에 웃었어.',
)
