/*
 * Serves a fixed privacy policy, news pictures and two QR codes. The codes are drawn on each
 * request from the call's own `base`, so they lead to the sandbox's address as the call gives it.
 */
import encodeQR from 'qr'
import { Sent, type Routes } from '../frame/call'
import { htmlPage } from '../frame/html'
import { readPicture } from '../files/pictures'

/**
 * The bytes are a GIF although the addresses end in .png, so the type is stated here.
 */
const code = (text: string) => new Sent('image/gif', encodeQR(text, 'gif', { scale: 6 }))

export const routes: Routes = {
  'pages/privacy/pages/index.html': () =>
    htmlPage(
      '基沃先锋APP隐私政策',
      `<p>我们重视您的个人信息。本政策说明我们收集哪些信息、如何使用，以及您可以怎样管理它们。</p>
<h3>一、我们收集的信息</h3><p>注册和登录时的手机号；党员用户由所在支部录入的党员资料；您主动发布的内容。</p>
<h3>二、信息的使用</h3><p>仅用于提供党务、学习和便民服务，不向无关第三方提供。</p>
<h3>三、您的权利</h3><p>您可以在系统设置中修改密码、注销账户，也可以拨打服务热线咨询。</p>`,
    ),
  'uploads/qr_codes_ios.png': ({ base }) => code(`${base}/app-web/download/ios`),
  'uploads/qr_codes_android.png': ({ base }) => code(`${base}/app-web/download/android`),
  'uploads/news/:name': ({ params }) => readPicture(params.name),
}
