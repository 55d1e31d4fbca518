import { type Frame, type Life, type Story, type Told, told } from './types'

/** The role's text and thoughts for pictures and films that the user has ordered: alone, or together with the user. */
export const ORDERED: Record<'alone' | 'together', { text: Told; thought: Told }> = {
  alone: {
    text: told(
      'You asked for a picture of me. Here I am.',
      '你想看我，我就拍了一段。',
      'Querías verme. Aquí estoy.',
      '私の姿が見たいって言ってくれたから、撮ってみたよ。',
      '내 모습이 보고 싶다고 해서 찍어 봤어.',
    ),
    thought: told(
      'I took it three times. In this one I look as if you had just come in.',
      '拍了三次。这一段里的我，像是你刚刚推门进来。',
      'Lo grabé tres veces. En esta parece que acabas de llegar.',
      '三回撮り直した。これは、あなたが今来たばかりみたいな顔をしている。',
      '세 번 찍었다. 이건 네가 막 들어온 것 같은 얼굴이다.',
    ),
  },
  together: {
    text: told(
      'The two of us. I am keeping this one.',
      '我们两个在一起的样子，这段我要收好。',
      'Nosotros dos. Esta me la guardo.',
      'ふたりで映ってるね。これは大切にしまっておくね。',
      '우리 둘이 나온 영상. 이건 간직할게.',
    ),
    thought: told(
      'Side by side we look as if we had always known each other.',
      '并排放着，就像早就认识一样。',
      'Juntos parece que nos conocemos de siempre.',
      '並べてみると、ずっと前から知り合いだったみたい。',
      '나란히 놓으니 오래 알던 사이 같다.',
    ),
  },
}

const NEAR: Frame[] = ['selfie', 'close', 'half']

/** Returns the stories whose film shows the role close up in this outfit. */
export const likenesses = ({ stories }: Life, outfit: number): Story[] =>
  stories.filter(({ pictures: [first] }) => first?.outfit === outfit && NEAR.includes(first.frame))
