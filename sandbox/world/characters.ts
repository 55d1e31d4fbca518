/** Simplified characters, each with its traditional form behind it: those that the sandbox writes or has to know. */
const PAIRS =
  '干幹“「”」万萬与與丑醜专專业業东東丝絲丢丟两兩严嚴个個临臨为為举舉么麼乐樂习習书書争爭于於云雲亲親仅僅从從仪儀们們会會伤傷体體余餘俩倆儿兒兑兌关關兴興内內册冊写寫冲衝冻凍准準凉涼' +
  '减減凑湊几幾则則刚剛删刪别別刮颳剧劇办辦务務动動劳勞势勢区區协協单單卖賣却卻厉厲压壓厌厭厘釐厨廚参參双雙发發变變叶葉号號后後吗嗎听聽启啟员員周週响響哟喲喷噴喽嘍嘘噓噜嚕团糰园園围圍' +
  '国國图圖场場坏壞块塊坚堅声聲壶壺处處备備复復够夠头頭夸誇夹夾奖獎妈媽孙孫学學实實对對将將尔爾尝嚐尽盡层層屉屜属屬岁歲岂豈师師帘簾带帶帮幫并並应應废廢开開张張归歸当當录錄志誌总總恋戀' +
  '恶惡悬懸惫憊惯慣愤憤愿願懒懶戏戲户戶扰擾抛拋护護担擔拥擁拨撥挂掛挥揮捡撿换換搁擱搅攪摆擺摇搖攒攢数數斋齋断斷无無旧舊时時昵暱昼晝晒曬晕暈术術机機杀殺权權条條来來松鬆极極枫楓柜櫃标標' +
  '树樹样樣档檔桥橋梦夢楼樓横橫欢歡残殘毕畢气氣汤湯没沒洒灑洼窪浆漿浇澆浑渾浓濃涨漲温溫湿濕滚滾满滿滩灘灯燈灵靈炉爐点點烂爛烛燭烦煩烧燒烫燙烬燼热熱爱愛牵牽独獨猎獵猫貓猬蝟现現电電' +
  '画畫畅暢皱皺盏盞监監着著码碼确確礼禮离離种種称稱税稅稳穩窍竅竖豎笔筆笼籠签簽简簡篮籃类類系係紧緊红紅纪紀纸紙线線练練织織绍紹经經绑綁结結绕繞绘繪给給继繼续續绳繩绿綠缓緩编編缝縫网網' +
  '罗羅罢罷职職联聯聪聰胡鬍脑腦脚腳脱脫脸臉腾騰艺藝节節荐薦荣榮萤螢蓝藍藓蘚虑慮虫蟲虽雖蜡蠟补補袜襪装裝裤褲见見规規视視觉覺计計订訂认認讨討让讓议議记記讲講许許论論设設访訪诀訣证證' +
  '评評识識诉訴词詞试試诗詩诚誠话話该該语語误誤说說请請读讀课課谁誰调調谅諒谈談谜謎谢謝负負责責败敗账賬货貨贵貴费費资資赏賞赖賴赚賺赛賽赢贏赶趕车車转轉轮輪软軟轻輕载載输輸边邊达達过過' +
  '运運还還这這进進远遠连連迟遲适適选選递遞邮郵邻鄰郁鬱释釋里裡针針钉釘钟鐘钢鋼钥鑰钻鑽铃鈴铅鉛银銀销銷锁鎖错錯锚錨镜鏡长長门門闭閉问問闯闖闲閒间間闷悶闻聞阁閣阳陽陨隕随隨隐隱难難雾霧' +
  '静靜页頁顶頂顺順须須顾顧颗顆题題颜顏额額风風飘飄飞飛饭飯饼餅饿餓馆館马馬骂罵验驗鱼魚鲜鮮鸥鷗鹅鵝鹰鷹黄黃齐齊龙龍' +
  '级級观觀众眾鹪鷦阵陣兰蘭柠檸奥奧饮飲渔漁缇緹筝箏诺諾贴貼钱錢莱萊湾灣厅廳苏蘇凯凱迹跡盘盤亚亞买買币幣娅婭报報篱籬纳納侦偵凶兇舍捨传傳骑騎团團摊攤鲁魯饺餃弹彈榄欖萝蘿较較盖蓋宾賓创創贤賢诊診澜瀾凭憑状狀' +
  '择擇镇鎮伞傘历歷决決态態龄齡谎謊丰豐蛮蠻细細组組饪飪强強价價乱亂获獲质質频頻维維详詳链鏈饰飾约約禅禪倾傾铺鋪阶階韩韓馈饋净淨谐諧纯純腻膩征徵绪緒妆妝遗遺缘緣据據杠槓娱娛义義'
/**
 * The u flag makes each dot match a whole code point, so a match is one simplified character and
 * its traditional form. One stray or missing character in the string would shift every pair after
 * it.
 */
const FORMS = (PAIRS.match(/../gu) ?? []).map(pair => [...pair] as [string, string])

/** Characters that have another form in some words. */
const IN_WORDS: [simplified: string, traditional: string, where: RegExp][] = [
  ['只', '隻', /(?<=[一两几有是])只(?![是有能会要])/g],
  ['干', '乾', /干(?=[脆花的袜])|(?<=饼)干/g],
  ['面', '麵', /面(?=[包团])/g],
  ['卜', '蔔', /(?<=萝)卜/g],
  ['划', '劃', /划(?=[掉得])|(?<=计)划/g],
  ['游', '遊', /游(?=戏)/g],
  ['签', '籤', /(?<=书)签/g],
  ['注', '註', /注(?=销)/g],
]

/**
 * Applied after the patterns for words, which look for simplified neighbours: 饼干 first becomes 饼乾,
 * then 餅乾. In the other order 干 would already be 幹.
 */
const TRADITIONAL = new Map(FORMS)
/**
 * Several traditional forms may share one simplified form: both 幹 and 乾 lead back to 干. This
 * direction therefore needs no look at the neighbouring characters.
 */
const SIMPLIFIED = new Map(
  [...FORMS, ...IN_WORDS].map(([simplified, traditional]) => [traditional, simplified]),
)

/**
 * Looks up each character once and never converts its own output again. Characters without an
 * entry stay as they are.
 */
const written = (text: string, forms: Map<string, string>) =>
  text.replace(/[\p{Script=Han}“”「」]/gu, character => forms.get(character) ?? character)

/** As people write in Taiwan. */
export const traditional = (text: string): string =>
  written(
    IN_WORDS.reduce((done, [, form, where]) => done.replace(where, form), text),
    TRADITIONAL,
  )

/**
 * Works character by character, so 餅乾 becomes 饼干.
 */
export const simplified = (text: string): string => written(text, SIMPLIFIED)
