/** Says that something is done, until its caller takes it away. */
export function SaveCompleteModal({ show }: { show: boolean }) {
  if (!show) return null;
  const label = translator('utils.alerts.actions.complete');
  return (
    <RenderModalView name={label} type="fade">
      <View role="status" style={[globalSS.flex1, globalSS.ai_center, globalSS.jc_center]}>
        <Card style={[globalSS.ai_center, globalSS.p24]}>
          <Icon name={Images.CHECK} size={IconSizes.XLARGE} color={globalStyles.colorSuccess} />
          <Text style={[globalSS.fs4, globalSS.uppercase]}>{label}</Text>
        </Card>
      </View>
    </RenderModalView>
  );
}
