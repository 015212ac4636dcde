export const UseCodePurpose = {
  register: 'register',
  resetPassword: 'reset-password',
  changePhoneVerify: 'change-phone-verify',
} as const
export type UseCodePurpose = (typeof UseCodePurpose)[keyof typeof UseCodePurpose]

export const GetSMSType = { none: 'none', sms: 'sms', whatsapp: 'whatsapp' } as const
export type GetSMSType = (typeof GetSMSType)[keyof typeof GetSMSType]

export const EnterPasswordType = { register: 'register', reset: 'reset', login: 'login' } as const
export type EnterPasswordType = (typeof EnterPasswordType)[keyof typeof EnterPasswordType]
