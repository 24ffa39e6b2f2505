import { defineEndpoints } from '@/core/endpoints'
import { settings } from '@/core/settings'

export const useGovernmentEndpoints = defineEndpoints(() => ({
  insuranceURL: settings().outside.insuranceURL,
}))
