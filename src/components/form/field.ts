import { computed, inject, type InjectionKey, type Ref } from 'vue'

/** What a `FormField` tells the control in it. */
export const fieldKey: InjectionKey<
  Ref<{ label: string; control: { id: string; 'aria-invalid': boolean } }> | undefined
> = Symbol('field')

/** A control is named by its own `label`, or else by the `FormField` around it. */
export function useField(ownLabel: () => string | undefined) {
  const field = inject(fieldKey, undefined)
  const name = computed(() => ownLabel() ?? field?.value.label ?? '')
  const control = computed(() => ({
    ...(ownLabel() === undefined ? field?.value.control : undefined),
    'aria-label': name.value || undefined,
  }))
  return { name, control }
}
